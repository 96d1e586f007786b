/*
 * Joins the stored result of the pose speed check with the Android API level into one verdict, and
 * lists both for analytics. The two parts are looked up when first asked for and then kept, so the
 * verdict and the report of one checker agree.
 */
#include "foundation/performance/DeviceCompatibilityChecker.h"

#include "engine/core/Names.h"
#include "foundation/performance/DeviceSpeedChecker.h"
#include "foundation/platform/AndroidUtils.h"

// The system part can warn but not block, as nothing here maps to Block.
static DeviceCompatibilityLevel ToLevel(AndroidUtils::APILevelCompatibility compatibility) {
    switch (compatibility) {
    case AndroidUtils::APILevelCompatibility::Pass:
        return DeviceCompatibilityLevel::Pass;
    case AndroidUtils::APILevelCompatibility::Warn:
        return DeviceCompatibilityLevel::Warn;
    case AndroidUtils::APILevelCompatibility::Unknown:
        break;
    }
    return DeviceCompatibilityLevel::Unknown;
}

DeviceCompatibilityLevel DeviceCompatibilityChecker::poseDetectionSpeedLevel() const {
    if (!speedLevel_)
        speedLevel_ = DeviceSpeedChecker::GetPoseDetectionSpeedLevel();
    return *speedLevel_;
}

DeviceCompatibilityLevel DeviceCompatibilityChecker::androidAPILevelCompatibility() const {
    if (!systemLevel_)
        systemLevel_ = ToLevel(AndroidUtils::GetAPILevelCompatibility());
    return *systemLevel_;
}

DeviceCompatibilityLevel DeviceCompatibilityChecker::overallCompatibilityLevel() const {
    // Relies on the order of the enum: Unknown is lowest, so an unknown part gives way to a known
    // one, and Unknown with Warn is Warn.
    return std::max(poseDetectionSpeedLevel(), androidAPILevelCompatibility());
}

Json DeviceCompatibilityChecker::analyticsProperties() const {
    Json properties {{"overall_level", NameOf(overallCompatibilityLevel())},
        {"pose_detection_speed_level", NameOf(poseDetectionSpeedLevel())},
        {"android_api_level_compatibility", NameOf(androidAPILevelCompatibility())}};
    // The key is left out where there is no API level.
    if (const std::optional<int> level = AndroidUtils::deviceAPILevel())
        properties["android_device_api_level"] = *level;
    properties["android_target_api_level"] = AndroidUtils::targetAPILevel;
    return properties;
}
