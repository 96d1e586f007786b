/*
 * A points score that begins at a number of lives and tells what share of them is left.
 */
#pragma once

#include "games/party/scores/PointsScore.h"

#include <algorithm>

namespace Bomblin {

class LivesScore : public PointsScore {
public:
    LivesScore(int playerIndex, bool shouldAnimateDelta, int startingLives)
        : PointsScore(playerIndex, shouldAnimateDelta), totalLives(startingLives) {
        SetValue(startingLives);
    }

    const int totalLives;

    // What is left, from 0 to 1.
    float fraction() const {
        // 3 of 5 gives 0.6, -1 gives 0; without starting lives nothing is divided.
        return totalLives > 0 ? std::clamp(float(value()) / float(totalLives), 0.f, 1.f) : 0;
    }
};

} // namespace Bomblin
