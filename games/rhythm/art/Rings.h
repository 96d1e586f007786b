#pragma once

#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/play/CatchGameCameraSizeManager.h"

#include <array>

namespace Rhythm {

// The rings of Catch, in the units of its world. None lies over the face or where hands hang at rest, and
// wide screens, which are lower, show all of them.
namespace Rings {

struct Ring {
    int lane;
    glm::vec2 position;
};

// Left from the top, right from the top, centre
constexpr std::array<Ring, 7> all {{{0, {-4.7f, 3}}, {1, {-6.2f, 0}}, {2, {-5.4f, -3}}, {5, {4.7f, 3}},
    {6, {6.2f, 0}}, {7, {5.4f, -3}}, {10, {0, -2.2f}}}};
constexpr int perSide = 3;
constexpr int crazyLane = 11;

constexpr float unitsPerPixel = CatchGameCameraSizeManager::visibleWidth / MelodrixLook::sheetSize.x;
constexpr float pictureSize = 260 * unitsPerPixel;
constexpr float noteSize = 220 * unitsPerPixel;
constexpr float triggerRadius = 1.5f;

} // namespace Rings

} // namespace Rhythm
