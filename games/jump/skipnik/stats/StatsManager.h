#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

namespace JumpRope {

// The all-time totals of jumps and of time. They are read and compared with the backend's whenever it is
// enabled.
//
// For developers, X skips to the next animal, and Z takes the last one back.
class StatsManager : public Component {
public:
    // Set by the scene
    ConfigRef gameConfig;
    bool overrideWithInitialValues = false; // these two count; nothing is read or sent
    int initialCount = 0;
    float initialTotalTime = 0;
    bool savesTotals = true; // a demo's don't count

    ReactiveProperty<int> jumpCount {0};
    ReactiveProperty<float> totalTime {0}; // seconds

    // The part of the totals that the backend has added since they were read. Its answer may come in the
    // middle of a game, which must not take that for its own.
    int countCorrection() const { return countCorrection_; }
    float timeCorrection() const { return timeCorrection_; }

    void LoadAllTimeStats();
    void SavePrefs() const;
    void ApplyCorrection(double countDelta, double timeDelta);

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    Task<void> Synchronize();

    int countCorrection_ = 0;
    float timeCorrection_ = 0;
};

} // namespace JumpRope
