/*
 * Sorts devices into phones and tablets by the shape of the screen first and its diagonal second.
 */
#include "foundation/platform/DeviceTypeChecker.h"

#include "engine/render/Screen.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>

namespace DeviceTypeChecker {

constexpr float largestPhoneInInches = 6.5f;

float DeviceDiagonalSizeInInches() {
    const float dpi = Screen::Current().dpi();
    // Infinity fails the phone test below, so without a dpi the shape alone decides.
    return dpi > 0 ? glm::length(glm::vec2(Screen::Current().size()) / dpi)
                   : std::numeric_limits<float>::infinity();
}

bool IsPhoneSized() { return DeviceDiagonalSizeInInches() <= largestPhoneInInches; }

DeviceType GetDeviceType() {
    const glm::ivec2 size = Screen::Current().size();
    // Works either way up: 2400 by 1080 is long, 1920 by 1080 is not.
    const bool isLong = std::max(size.x, size.y) >= 2 * std::min(size.x, size.y);
    return isLong || IsPhoneSized() ? DeviceType::Phone : DeviceType::Tablet;
}

ConnectorType GetConnectorType() { return ConnectorType::UsbC; }

} // namespace DeviceTypeChecker
