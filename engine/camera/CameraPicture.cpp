#include "engine/camera/CameraPicture.h"

#include "engine/render/Image.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/OpaqueTextures.h"

#include <opencv2/imgproc.hpp>

CameraPicture::CameraPicture(const YuvPicture& yuv, Clock::time_point time, std::shared_ptr<const void> owner)
    : yuv_(yuv), time_(time), owner_(std::move(owner)) {}

CameraPicture::CameraPicture(glm::ivec2 size, std::span<const std::uint8_t> rgba, Clock::time_point time,
    std::shared_ptr<const void> owner)
    : rgba_(rgba), time_(time), owner_(std::move(owner)) {
    yuv_.size = size;
}

void CameraPicture::CopyTo(Texture& texture) const {
    if (rgba_.empty())
        texture.Upload(yuv_);
    else
        texture.Upload(size(), rgba_);
    SetOpaque(texture.id(), true);
}

// The matrix that turns brightness and the two colours (and 1) into red, green, blue and opacity.
static cv::Matx<float, 4, 4> ConversionFrom(const YuvPicture& picture) {
    const bool isFull = picture.range == YuvRange::Full;
    const float black = isFull ? 0 : 16, y = isFull ? 1 : 255 / 219.0f, c = isFull ? 1 : 255 / 224.0f;
    const bool isBt709 = picture.matrix == YuvMatrix::Bt709;
    const float red = c * (isBt709 ? 1.5748f : 1.402f), blue = c * (isBt709 ? 1.8556f : 1.772f);
    const float greenU = c * (isBt709 ? -0.18732f : -0.344136f),
                greenV = c * (isBt709 ? -0.46812f : -0.714136f);
    return {
        y,
        0,
        red,
        -y * black - 128 * red, //
        y,
        greenU,
        greenV,
        -y * black - 128 * (greenU + greenV), //
        y,
        blue,
        0,
        -y * black - 128 * blue, //
        0,
        0,
        0,
        255,
    };
}

// Brightness and colours, each brought to the same size.
static cv::Mat ScaledYuv(const YuvPicture& picture, cv::Size size) {
    const auto scaled = [&](int plane, int columns, int rows, int channels) {
        const cv::Mat whole(rows, columns, CV_8UC(channels), const_cast<std::uint8_t*>(picture.planes[plane]),
            picture.rowBytes[plane]);
        cv::Mat result;
        cv::resize(whole, result, size, 0, 0, cv::INTER_LINEAR);
        return result;
    };
    const auto [width, height] = std::pair(picture.size.x, picture.size.y);
    const int halfWidth = (width + 1) / 2, halfHeight = (height + 1) / 2;

    std::vector<cv::Mat> sources;
    std::vector<int> places; // pairs of a channel in the sources and one in the result
    switch (picture.layout) {
    case YuvLayout::Yuyv: // pixels of Y and a colour, or pairs of pixels that share both colours
        sources = {scaled(0, width, height, 2), scaled(0, halfWidth, height, 4)};
        places = {0, 0, 3, 1, 5, 2};
        break;
    case YuvLayout::Nv12:
        sources = {scaled(0, width, height, 1), scaled(1, halfWidth, halfHeight, 2)};
        places = {0, 0, 1, 1, 2, 2};
        break;
    case YuvLayout::Yuv420:
    case YuvLayout::Yuv422:
    case YuvLayout::Yuv444: {
        const int columns = picture.layout == YuvLayout::Yuv444 ? width : halfWidth;
        const int rows = picture.layout == YuvLayout::Yuv420 ? halfHeight : height;
        sources = {scaled(0, width, height, 1), scaled(1, columns, rows, 1), scaled(2, columns, rows, 1)};
        places = {0, 0, 1, 1, 2, 2};
        break;
    }
    }
    cv::Mat yuv(size, CV_8UC3);
    cv::mixChannels(sources, std::vector {yuv}, places);
    return yuv;
}

void CameraPicture::CopyScaled(glm::ivec2 scaledSize, cv::Mat& rgba) const {
    const cv::Size target(scaledSize.x, scaledSize.y);
    if (rgba_.empty()) {
        cv::transform(ScaledYuv(yuv_, target), rgba, ConversionFrom(yuv_));
        return;
    }
    const cv::Mat whole(size().y, size().x, CV_8UC4, const_cast<std::uint8_t*>(rgba_.data()));
    cv::resize(whole, rgba, target, 0, 0, cv::INTER_LINEAR);
}

Image CameraPicture::ToImage() const {
    Image image(size());
    cv::Mat pixels(size().y, size().x, CV_8UC4, image.bytes().data());
    CopyScaled(size(), pixels);
    return image;
}
