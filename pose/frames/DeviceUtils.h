#pragma once

#include "engine/render/Screen.h"

// Which way up a device is held; it may also lie flat.
enum class DeviceOrientation {
    Unknown,
    Portrait,
    PortraitUpsideDown,
    LandscapeLeft,
    LandscapeRight,
    FaceUp,
    FaceDown,
};

namespace DeviceUtils {

constexpr bool IsValidScreenOrientation(ScreenOrientation orientation) {
    return orientation >= ScreenOrientation::Portrait && orientation <= ScreenOrientation::LandscapeRight;
}

constexpr ScreenOrientation ScreenOrientationFromDeviceOrientation(DeviceOrientation orientation) {
    const auto sameWay = ScreenOrientation(int(orientation));
    return IsValidScreenOrientation(sameWay) ? sameWay : ScreenOrientation::Unknown;
}

} // namespace DeviceUtils
