#pragma once

#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/play/CatchGameCameraSizeManager.h"

#include <array>

namespace Rhythm {

// The rings of Catch, in the units of its world. None lies over the face.
namespace Rings {

struct Ring {
    int lane;
    glm::vec2 position;
};

// Left from the top, right from the top, centre
constexpr std::array<Ring, 7> all {{{0, {-4.6f, 3}}, {1, {-5.6f, -0.4f}}, {2, {-4.6f, -3.8f}}, {5, {4.6f, 3}},
    {6, {5.6f, -0.4f}}, {7, {4.6f, -3.8f}}, {10, {0, -2.2f}}}};
constexpr int perSide = 3;
constexpr int crazyLane = 11;

constexpr float unitsPerPixel = CatchGameCameraSizeManager::visibleWidth / MelodrixLook::sheetSize.x;
constexpr float pictureSize = 260 * unitsPerPixel;
constexpr float noteSize = 220 * unitsPerPixel;
constexpr float triggerRadius = 1.5f;

} // namespace Rings

} // namespace Rhythm
