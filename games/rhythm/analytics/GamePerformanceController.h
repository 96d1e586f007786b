#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/analytics/MetricsTracker.h"
#include "games/rhythm/play/GameCoreController.h"

#include <vector>

namespace Rhythm {

// Fits a game scene to the device, and reports how well each play ran.
class GamePerformanceController : public Component {
public:
    // Set by the scene
    Ref<GameCoreController> gameCoreController;
    Ref<MetricsTracker> metricsTracker;
    std::vector<Ref<Component>> postProcessing; // what a weak device does without

protected:
    void OnCreated() override;
    void OnStart() override { Config(); }

private:
    void Config();
    void ConfigForLowTier();
    void HandleGameEnded();

    bool hasReported_ = false;
};

} // namespace Rhythm
