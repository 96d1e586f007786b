/*
 * Counts the moles knocked out on the given boards while it is running, and turns them into
 * activity points.
 */
#pragma once

#include "games/drills/whackamole/MoleBoard.h"
#include "progression/BaseActivityPointsCalculator.h"

namespace WhackAMole {

// Activity is measured in moles that were knocked out.
class WhackAMoleActivityPointsCalculator : public BaseActivityPointsCalculator {
public:
    // Set by the scene
    std::vector<Ref<MoleBoard>> moleBoards;
    float basePointPerMoleKilled = 0.5f;

    void StartRunning() override { isRunning_ = true; }
    void StopRunning() override { isRunning_ = false; }
    // Stopping doesn't clear the count, so it goes on from there when started again.
    void IncrementKillCount() { killCount_ += isRunning_ ? 1 : 0; }
    int GetActivityPointsToGain() override {
        return ActivityPointsFor(basePointPerMoleKilled * float(killCount_));
    }

protected:
    void OnStart() override {
        // Subscribes once, so a board that is added to the list later isn't counted.
        for (const Ref<MoleBoard>& board : moleBoards)
            board->onMoleKilled.Subscribe(*this, [this] { IncrementKillCount(); });
    }

private:
    bool isRunning_ = false;
    int killCount_ = 0;
};

} // namespace WhackAMole
