#include "engine/camera/CameraPicture.h"

#include "engine/render/Image.h"

#include <gtest/gtest.h>
#include <opencv2/core.hpp>

// An orange: brightness and colors of the two ways to count them.
static constexpr glm::vec4 orange(255, 128, 0, 255);
static constexpr std::uint8_t y = 151, u = 43, v = 202;                      // as in JPEG pictures
static constexpr std::uint8_t limitedY = 146, limitedU = 53, limitedV = 193; // as cameras have it

TEST(CameraPicture, HasTheSameColorsInEveryLayout) {
    constexpr glm::ivec2 size(8, 6);
    const std::vector<std::uint8_t> brightness(8 * 6, y), colorU(8 * 6, u), colorV(8 * 6, v);
    std::vector<std::uint8_t> pairs, colors;
    for (int i = 0; i < 8 * 6 / 2; ++i) {
        pairs.insert(pairs.end(), {limitedY, limitedU, limitedY, limitedV});
        colors.insert(colors.end(), {u, v});
    }
    const auto planar = [&](YuvLayout layout, int rowBytes) {
        return YuvPicture {layout, size, {brightness.data(), colorU.data(), colorV.data()},
            {8, rowBytes, rowBytes}, YuvRange::Full, YuvMatrix::Bt601};
    };
    const YuvPicture pictures[] = {
        {YuvLayout::Yuyv, size, {pairs.data()}, {16}, YuvRange::Limited, YuvMatrix::Bt601},
        {YuvLayout::Nv12, size, {brightness.data(), colors.data()}, {8, 8}, YuvRange::Full, YuvMatrix::Bt601},
        planar(YuvLayout::Yuv420, 4),
        planar(YuvLayout::Yuv422, 4),
        planar(YuvLayout::Yuv444, 8),
    };
    for (const YuvPicture& yuv : pictures) {
        const CameraPicture picture(yuv, {}, nullptr);
        EXPECT_LT(glm::distance(glm::vec4(picture.ToImage().Pixel(5, 3)), orange), 4) << int(yuv.layout);
        cv::Mat small;
        picture.CopyScaled({3, 2}, small);
        const cv::Vec4b pixel = small.at<cv::Vec4b>(1, 2);
        EXPECT_LT(glm::distance(glm::vec4(pixel[0], pixel[1], pixel[2], pixel[3]), orange), 4)
            << int(yuv.layout);
    }
}
