#pragma once

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "gameframework/demo/DemoPlayerBase.h"

#include <algorithm>

namespace Bomblin::ChopperRace {

// Flaps, with an effort that comes and goes.
class ChopperRaceDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override {
        if (Now().gameSeconds() < nextChange_)
            return;
        nextChange_ = Now().gameSeconds() + 1;
        body().Do(Exercise::Flap, 0.6f * skill().quickness * Rng().Between(0.75f, 1.1f));
    }

private:
    double nextChange_ = 0; // in game seconds
};

} // namespace Bomblin::ChopperRace
