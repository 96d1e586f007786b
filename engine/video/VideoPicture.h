#pragma once

#include "engine/render/Image.h"

// A picture on its way into one or more films.
class VideoPicture {
public:
    explicit VideoPicture(Image image) : image_(std::move(image)) {}

    const Image& image() const { return image_; }

private:
    Image image_;
};
