#include "engine/video/VideoPicture.h"

#include <opencv2/imgproc.hpp>

const std::uint8_t* VideoPicture::planes() const {
    std::call_once(wereMade_, [this] {
        const glm::ivec2 size = image_.size();
        const cv::Mat colors(size.y, size.x, CV_8UC4, const_cast<std::uint8_t*>(image_.bytes().data()));
        planes_.resize(std::size_t(size.x) * size.y * 3 / 2);
        cv::Mat planes(size.y * 3 / 2, size.x, CV_8UC1, planes_.data());
        cv::cvtColor(colors, planes, cv::COLOR_RGBA2YUV_I420);
    });
    return planes_.data();
}
