/*
 * Counts the jumps made between StartRunning and StopRunning and turns the count into activity
 * points on request.
 */
#pragma once

#include "engine/scene/Ref.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "progression/BaseActivityPointsCalculator.h"

namespace BunnyHop {

// Every jump earns activity points.
class BunnyHopActivityPointsCalculator : public BaseActivityPointsCalculator {
public:
    // Set by the scene
    Ref<BunnyHopCharacterGameStateController> playerStateController;
    float basePointPerJumpCount = 0.5f;
    bool countsEachRun = false; // anew: for a scene with many of them

    void StartRunning() override {
        isRunning_ = true;
        // Otherwise the count carries on: 4 jumps in one run and 3 in the next make 7.
        if (countsEachRun)
            jumpCount_ = 0;
    }
    void StopRunning() override { isRunning_ = false; }
    int GetActivityPointsToGain() override {
        // With the default of 0.5, 7 jumps pass 3.5 on to be turned into whole points.
        return ActivityPointsFor(basePointPerJumpCount * float(jumpCount_));
    }

    // Jumps outside a run, such as while waiting for the start, add nothing.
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
