#pragma once

#include "engine/render/YuvPicture.h"

#include <chrono>
#include <cstdint>
#include <memory>
#include <span>

class Image;
class Texture;
namespace cv {
class Mat;
}

// One picture of a camera. It still lies where the driver or a decoder put it, and that place is free for
// the next one when the last holder lets go: so copy what you need and don't keep it. Not mirrored.
class CameraPicture {
public:
    using Clock = std::chrono::steady_clock;

    // The owner keeps the bytes.
    CameraPicture(const YuvPicture& yuv, Clock::time_point time, std::shared_ptr<const void> owner);
    // Red, green, blue and opacity, the top row first.
    CameraPicture(glm::ivec2 size, std::span<const std::uint8_t> rgba, Clock::time_point time,
        std::shared_ptr<const void> owner);

    glm::ivec2 size() const { return yuv_.size; }
    Clock::time_point time() const { return time_; } // when it was taken

    // As it is; the graphics card does the conversion.
    void CopyTo(Texture& texture) const;

    // Smoothly scaled, as rows of red, green, blue and opacity from the top. Only the pixels that are needed
    // are converted, so a small one costs little. The picture is reused if it has the size already.
    void CopyScaled(glm::ivec2 size, cv::Mat& rgba) const;

    Image ToImage() const;

private:
    YuvPicture yuv_; // has the size, too, if the picture is none
    std::span<const std::uint8_t> rgba_;
    Clock::time_point time_;
    std::shared_ptr<const void> owner_;
};
