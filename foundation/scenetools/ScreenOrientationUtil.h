#pragma once

#include "engine/render/Screen.h"

namespace ScreenOrientationUtil {

// Portrait or LandscapeLeft, by the shape of what is there to draw on: a window may stand upright on any
// display.
inline ScreenOrientation orientation() {
    const glm::ivec2 size = Screen::Current().size();
    return size.x < size.y ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft;
}

} // namespace ScreenOrientationUtil
