#pragma once

#include <glm/glm.hpp>

#include <cmath>

namespace SceneObjectUtils {

// Displays mirror a picture by giving it this scale.
inline glm::vec3 LocalScaleForMirror(const glm::vec3& scale, bool shouldMirror) {
    const float width = std::abs(scale.x);
    return {shouldMirror ? -width : width, scale.y, scale.z};
}

} // namespace SceneObjectUtils
