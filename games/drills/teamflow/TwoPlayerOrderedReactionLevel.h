#pragma once

#include "engine/scene/Component.h"

namespace TeamFlow {

// The rounds of one level. Times are in seconds. A level whose object is inactive is left out.
class TwoPlayerOrderedReactionLevel : public Component {
public:
    enum class BonusTargetEntrance {
        RoundStart,
        TimeDelay,        // after `bonusTargetStartDelay`
        RemainingTargets, // when `bonusTargetOnRemainingTargets` numbers are left
    };

    int numOfRoundsToNextLevel = 3;
    float delayBeforeStart = 0.75f; // of a round
    int penaltyScore = -5;

    int numOfOrderedTargetsPerPlayer = 0;
    float targetExpiryTime = 4;
    int orderedTargetScore = 5;

    int numOfBonusTargets = 0;
    int bonusTargetScore = 0;
    float bonusTargetTimeExpiry = 0;
    BonusTargetEntrance bonusTargetEntranceMode = BonusTargetEntrance::RoundStart;
    float bonusTargetStartDelay = 0;
    int bonusTargetOnRemainingTargets = 0;

    float progressPerRound() const { return 1 / float(numOfRoundsToNextLevel); }
};

} // namespace TeamFlow
