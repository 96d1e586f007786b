#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

namespace Bomblin::ChopperRace {

// Flaps, with an effort that comes and goes, and steers between the clouds.
class ChopperRaceDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    void Steer() const;

    double nextChange_ = 0; // in game seconds
};

} // namespace Bomblin::ChopperRace
