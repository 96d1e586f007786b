#pragma once

#include "pose/ball/BallDetectionConfig.h"
#include "pose/common/ConfigurableBool.h"
#include "pose/common/ConfigurableInt.h"
#include "pose/detector/PoseDetectionConfig.h"

// What the debug menu changes, for all test scenes: `World::Current().services.Get<DebugSettings>()`. Each of
// them can be handed to whoever uses it.
class DebugSettings {
public:
    const std::shared_ptr<ConfigurableBool> showVortelSettings = std::make_shared<ConfigurableBool>();
    const std::shared_ptr<ConfigurableBool> showDebugFrame = std::make_shared<ConfigurableBool>();
    const std::shared_ptr<ConfigurableBool> useHighResProcessFrame = std::make_shared<ConfigurableBool>();
    const std::shared_ptr<ConfigurableInt> frameLoaderExtraRotation = std::make_shared<ConfigurableInt>();
    const std::shared_ptr<PoseDetectionConfig> poseDetectionConfig = std::make_shared<PoseDetectionConfig>();
    const std::shared_ptr<BallDetectionConfig> ballDetectionConfig = std::make_shared<BallDetectionConfig>();
};
