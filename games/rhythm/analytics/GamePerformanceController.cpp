/*
 * Fits a scene to the device's performance tier when it starts, and brackets a play with metrics
 * tracking. The start of a game clears the report flag and sets the tracker going. Its end stops
 * the tracker and hands the figures to analytics.
 */
#include "games/rhythm/analytics/GamePerformanceController.h"

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/analytics/AnalyticsManager.h"
#include "games/rhythm/app/DevicePerformanceManager.h"
#include "games/rhythm/play/EndGameInfo.h"

#include <stdexcept>

namespace Rhythm {

void GamePerformanceController::OnCreated() {
    gameCoreController->GameStarted.Subscribe(*this, [this] {
        hasReported_ = false;
        metricsTracker->StartTracking();
    });
    gameCoreController->GameEnded.Subscribe(*this, [this](const EndGameInfo&) { HandleGameEnded(); });
}

void GamePerformanceController::Config() {
    switch (DevicePerformanceManager::Instance()->performanceTier) {
    case PerformanceTier::High:
        return;
    case PerformanceTier::Low:
        return ConfigForLowTier();
    }
    // Reached only by a value that is neither High nor Low, since both cases return.
    throw std::out_of_range("performanceTier");
}

void GamePerformanceController::ConfigForLowTier() {
    for (const Ref<Component>& effect : postProcessing)
        if (effect)
            effect->SetEnabled(false);
}

void GamePerformanceController::HandleGameEnded() {
    // A second GameEnded before the next GameStarted is dropped, so one play sends one report.
    if (hasReported_)
        return;
    hasReported_ = true;
    metricsTracker->StopTracking();
    AnalyticsManager::Instance()->TrackZUGamePlayStats(*metricsTracker, "end_of_game");
}

} // namespace Rhythm
