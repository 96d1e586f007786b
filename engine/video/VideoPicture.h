#pragma once

#include <cstdint>
#include <vector>

// A picture on its way into one or more films: RGBA, rows from top to bottom.
class VideoPicture {
public:
    VideoPicture(int width, int height, std::vector<std::uint8_t> pixels)
        : width(width), height(height), pixels(std::move(pixels)) {}

    const int width;
    const int height;
    const std::vector<std::uint8_t> pixels;
};
