#pragma once

#include "engine/camera/virtualplayer/Body.h"

#include <glm/glm.hpp>

#include <array>

namespace virtualplayer {

struct Look {
    BodyShape shape;
    std::array<glm::vec3, std::size_t(Tint::Count)> tints; // red, green, blue from 0 to 1
};

// Looks that are easy to tell apart.
extern const std::array<Look, 4> looks;

} // namespace virtualplayer
