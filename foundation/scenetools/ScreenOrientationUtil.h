#pragma once

#include "engine/render/Screen.h"

namespace ScreenOrientationUtil {

// Portrait or LandscapeLeft.
inline ScreenOrientation orientation() {
    const ScreenOrientation actual = Screen::Current().orientation();
    const bool isPortrait =
        actual == ScreenOrientation::Portrait || actual == ScreenOrientation::PortraitUpsideDown;
    return isPortrait ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft;
}

} // namespace ScreenOrientationUtil
