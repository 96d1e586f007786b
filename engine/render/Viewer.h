#pragma once

#include <glm/glm.hpp>

// From where a picture is seen: its camera's axes in the world. For billboards and for sorting by depth.
struct Viewer {
    glm::vec3 position {0};
    glm::vec3 right {1, 0, 0};
    glm::vec3 up {0, 1, 0};
    glm::vec3 forward {0, 0, 1};
    bool hasPerspective = false;

    // The transform of something flat at that point that faces the viewer.
    glm::mat4 Facing(const glm::vec3& point) const {
        return {glm::vec4(right, 0), glm::vec4(up, 0), glm::vec4(forward, 0), glm::vec4(point, 1)};
    }
};

enum class Blending {
    Normal,
    Additive, // adds its light to what is behind: glows, sparks, lasers
};
