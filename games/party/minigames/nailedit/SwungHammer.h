#pragma once

#include "games/party/kit/PlayerHammer.h"

#include <algorithm>

namespace Bomblin::NailedIt {

// A hammer that remembers how high it was lifted since its last hit.
class SwungHammer : public PlayerHammer {
public:
    float SignalHitAndGetMaxTravelDistance() override {
        return std::exchange(maxYSinceLastHit_, transform().position().y);
    }

protected:
    void OnPhysicsStep() override {
        maxYSinceLastHit_ = std::max(maxYSinceLastHit_, transform().position().y);
    }

private:
    float maxYSinceLastHit_ = 0;
};

} // namespace Bomblin::NailedIt
