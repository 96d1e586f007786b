#pragma once

#include "engine/render/Color.h"
#include "engine/ui/Look.h"

namespace Bomblin {

using Look::pixelsPerUnit;

// What lies over what. The camera's picture is below all of them.
namespace DrawOrder {
constexpr int backdrop = -6;
constexpr int scenery = -4;
constexpr int things = 0; // what is played with
constexpr int foreground = 2;
constexpr int tools = 3; // what the players hold or wear
constexpr int effects = 4;
constexpr int scores = 6;
constexpr int hud = 10;
} // namespace DrawOrder

namespace PartyColors {
constexpr Color lightWood = Color::Hex(0xE9B277);
constexpr Color wood = Color::Hex(0xD99A5B);
constexpr Color darkWood = Color::Hex(0xB97A3E);
constexpr Color lightWater = Color::Hex(0xBDE9FF);
constexpr Color water = Color::Hex(0x3FB4F0);
} // namespace PartyColors

} // namespace Bomblin
