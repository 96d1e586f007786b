#pragma once

#include "engine/render/Color.h"

#include <glm/glm.hpp>

namespace Rhythm {

// The pool of the sports hall. Screens are laid out on a sheet of 1920 x 1080.
namespace MelodrixLook {

constexpr Color deepWater = Color::Hex(0x0A4C8C);
constexpr Color water = Color::Hex(0x3FB4F0);
constexpr Color lightWater = Color::Hex(0xBDE9FF);

constexpr glm::vec2 sheetSize {1920, 1080};

// What covers what in a game scene.
enum Order {
    backdropOrder = -20,
    holdOrder = -3,
    shadowOrder = -2,
    ringOrder = -1,
    noteOrder = 0,
    pictureOrder = 10, // of Slash; in Catch the camera's picture is the backdrop
    overlayOrder = 20,
    effectOrder = 30,
    hudOrder = 40,
};

} // namespace MelodrixLook

} // namespace Rhythm
