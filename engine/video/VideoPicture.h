#pragma once

#include "engine/render/Image.h"

#include <memory>
#include <mutex>

// A picture on its way into one or more videos.
class VideoPicture {
public:
    explicit VideoPicture(Image image) : image_(std::move(image)) {}

    const Image& image() const { return image_; }

    // For encoders: brightness, then blue and red at half the width and height. Made once, by the first one
    // that asks; the others wait.
    const std::uint8_t* planes() const;

private:
    const Image image_;
    mutable std::once_flag wereMade_;
    mutable std::unique_ptr<std::uint8_t[]> planes_;
};
