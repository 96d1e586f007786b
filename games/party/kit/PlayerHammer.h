#pragma once

#include "games/party/kit/PlayerHandColliderWithVelocity.h"

namespace Bomblin {

// A tool that drives things in.
class PlayerHammer : public PlayerHandColliderWithVelocity {
public:
    virtual bool ShouldEnableTriggerEnter() = 0;
    virtual float SignalHitAndGetMaxTravelDistance() = 0;
};

} // namespace Bomblin
