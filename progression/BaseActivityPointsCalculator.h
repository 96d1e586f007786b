#pragma once

#include "engine/scene/Component.h"

// Counts how much the players move in a game, and says what that is worth.
class BaseActivityPointsCalculator : public Component {
public:
    virtual void StartRunning() = 0;
    virtual void StopRunning() = 0;
    virtual int GetActivityPointsToGain() = 0;
};
