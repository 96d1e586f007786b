#pragma once

#include <glm/glm.hpp>

#include <cstdint>
#include <span>

// One of the ways in which a camera can take pictures.
struct CameraMode {
    std::uint32_t pixelFormat = 0; // V4L2_PIX_FMT_...
    glm::ivec2 size {0};
    float pictureRate = 0; // a second
};

bool IsCompressed(const CameraMode& mode);

// The pose networks are made for these two shapes.
bool HasUsableShape(glm::ivec2 size); // 16:9 or 4:3

// Fluent and wide pictures of about 720 rows, if it has them; none if no mode is usable.
const CameraMode* ChooseMode(std::span<const CameraMode> modes);
