#pragma once

#include "engine/core/World.h"
#include "pose/ball/BallDetectionConfig.h"
#include "pose/common/ConfigurableBool.h"
#include "pose/common/ConfigurableInt.h"
#include "pose/detector/PoseDetectionConfig.h"

// What the debug menu changes. Each of them can be handed to whoever uses it. The pose network is that of all
// games.
class DebugSettings {
public:
    static DebugSettings& Current() { return World::Current().services.Get<DebugSettings>(); }

    const std::shared_ptr<ConfigurableBool> showVortelSettings = std::make_shared<ConfigurableBool>();
    const std::shared_ptr<ConfigurableBool> showDebugFrame = std::make_shared<ConfigurableBool>();
    const std::shared_ptr<ConfigurableBool> useHighResProcessFrame = std::make_shared<ConfigurableBool>();
    const std::shared_ptr<ConfigurableInt> frameLoaderExtraRotation = std::make_shared<ConfigurableInt>();
    const std::shared_ptr<PoseDetectionConfig> poseDetectionConfig = PoseDetectionConfig::Shared();
    const std::shared_ptr<BallDetectionConfig> ballDetectionConfig = std::make_shared<BallDetectionConfig>();
};
