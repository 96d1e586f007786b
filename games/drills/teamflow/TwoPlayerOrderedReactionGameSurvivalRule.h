#pragma once

#include "games/drills/teamflow/OrderedBoardRule.h"

namespace TeamFlow {

// One round without end. The board grows with every correct hit, and free places get the next numbers in
// pairs, so that nobody can tell where the next one will be.
class TwoPlayerOrderedReactionGameSurvivalRule : public OrderedBoardRule {
protected:
    void SetupOrderedTargetSlots() override;
    void HandleSlotAvailable(Slot& slot) override;
    void HandlePointsWon(int points) override;

private:
    int numOfTargetQuota_ = 0; // how many numbers may be on the board
};

} // namespace TeamFlow
