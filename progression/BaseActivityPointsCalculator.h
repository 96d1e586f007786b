#pragma once

#include "engine/scene/Component.h"
#include "foundation/catalogue/GameId.h"

// Counts how much the players move in a game, and says what that is worth. A game derives its own and gives
// it to its core as `activityPointsCalculator`:
//
//     int GetActivityPointsToGain() override { return ActivityPointsFor(basePointPerJumpCount * jumpCount); }
class BaseActivityPointsCalculator : public Component {
public:
    // Set by the scene
    GameId gameId {};                // whose active mods give the bonus
    float maxGameBasePoints = 10;    // from play
    float maxModBasePoints = 10;     // from mods
    float minBasePointsRequired = 5; // less earns nothing

    virtual void StartRunning() = 0;
    virtual void StopRunning() = 0;
    virtual int GetActivityPointsToGain() = 0;
    virtual float GetActivityPointPerBasePoint(); // 1 without active mods

protected:
    int ActivityPointsFor(float basePoints); // capped, with the mods' bonus, rounded up
};
