#pragma once

#include <glm/glm.hpp>

namespace virtualplayer {

// What the camera sees. World units are metres: x to the right of the picture, y up from the floor,
// z towards the camera, which stands at `distance` and looks straight at the wall.
// Picture points are fractions of the width and height, from the top left.
struct CameraView {
    float distance = 3.1f;
    float eyeHeight = 1.1f;
    float halfHeight = 0.41f; // half of the picture's height, seen at one metre
    float aspect = 16.0f / 9.0f;

    glm::vec2 PicturePoint(glm::vec3 world) const {
        const float depth = distance - world.z;
        return {0.5f + world.x / (2 * halfHeight * aspect * depth),
            0.5f - (world.y - eyeHeight) / (2 * halfHeight * depth)};
    }

    // The point at depth z that is seen at a picture point.
    glm::vec3 WorldPoint(glm::vec2 picture, float z) const {
        const float depth = distance - z;
        return {(picture.x - 0.5f) * 2 * halfHeight * aspect * depth,
            eyeHeight + (0.5f - picture.y) * 2 * halfHeight * depth, z};
    }
};

} // namespace virtualplayer
