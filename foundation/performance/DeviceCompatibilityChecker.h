#pragma once

#include "engine/storage/Json.h"
#include "foundation/performance/DeviceCompatibilityLevel.h"

// Whether this device is good enough for a game. Make a new one for each decision: the speed check may have
// ended meanwhile.
class DeviceCompatibilityChecker {
public:
    DeviceCompatibilityChecker();

    DeviceCompatibilityLevel poseDetectionSpeedLevel;
    DeviceCompatibilityLevel androidAPILevelCompatibility;

    DeviceCompatibilityLevel overallCompatibilityLevel() const; // the worse of the two
    Json analyticsProperties() const;
};
