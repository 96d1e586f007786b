#pragma once

#include <glm/glm.hpp>

#include <array>
#include <cstdint>

// How cameras and video decoders lay out their pixels. The numbers say how often colour is sampled.
enum class YuvLayout {
    Yuyv,   // one plane: Y U Y V
    Nv12,   // two planes: Y, UV of half the width and height
    Yuv420, // three planes: Y, then U and V of half the width and height
    Yuv422, // three planes: Y, then U and V of half the width
    Yuv444, // three planes of full size
};

enum class YuvRange { Limited, Full }; // black is 16, or 0 as in JPEG pictures
enum class YuvMatrix { Bt601, Bt709 }; // cameras and small videos, high-definition videos

// A picture as it stands in a driver's or decoder's buffer, which somebody else owns.
struct YuvPicture {
    YuvLayout layout = YuvLayout::Yuyv;
    glm::ivec2 size {0};
    std::array<const std::uint8_t*, 3> planes {};
    std::array<int, 3> rowBytes {}; // from one row to the next
    YuvRange range = YuvRange::Limited;
    YuvMatrix matrix = YuvMatrix::Bt601;
};
