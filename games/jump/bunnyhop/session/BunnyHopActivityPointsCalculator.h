#pragma once

#include "engine/scene/Ref.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "progression/BaseActivityPointsCalculator.h"

namespace BunnyHop {

// Every jump of a run earns activity points.
class BunnyHopActivityPointsCalculator : public BaseActivityPointsCalculator {
public:
    // Set by the scene
    Ref<BunnyHopCharacterGameStateController> playerStateController;
    float basePointPerJumpCount = 0.5f;

    // One scene has many runs, and each is rewarded once.
    void StartRunning() override {
        isRunning_ = true;
        jumpCount_ = 0;
    }
    void StopRunning() override { isRunning_ = false; }
    int GetActivityPointsToGain() override {
        return ActivityPointsFor(basePointPerJumpCount * float(jumpCount_));
    }

    void IncrementJumpCount() { jumpCount_ += isRunning_ ? 1 : 0; }

protected:
    void OnStart() override {
        playerStateController->onJump.Subscribe(*this, [this] { IncrementJumpCount(); });
    }

private:
    bool isRunning_ = false;
    int jumpCount_ = 0;
};

} // namespace BunnyHop
