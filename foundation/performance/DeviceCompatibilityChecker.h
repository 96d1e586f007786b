#pragma once

#include "engine/storage/Json.h"
#include "foundation/performance/DeviceCompatibilityLevel.h"

#include <optional>

// Whether this device is good enough for a game. Make a new one for each decision, for it stays with what it
// has once found: the speed check may have ended meanwhile.
class DeviceCompatibilityChecker {
public:
    DeviceCompatibilityLevel poseDetectionSpeedLevel() const;
    DeviceCompatibilityLevel androidAPILevelCompatibility() const;

    DeviceCompatibilityLevel overallCompatibilityLevel() const; // the worse of the two
    Json analyticsProperties() const;

private:
    mutable std::optional<DeviceCompatibilityLevel> speedLevel_;
    mutable std::optional<DeviceCompatibilityLevel> systemLevel_;
};
