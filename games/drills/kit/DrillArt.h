#pragma once

#include "foundation/tiles/TileArt.h"

// What the tiles of the drills are drawn with, in the measure of TileArt.
namespace DrillArt {

// With a number on it, or a dot for 0.
void AddTarget(
    ElementParent art, glm::vec2 center, float scale, int number = 0, const Color& color = Look::sun);

} // namespace DrillArt
