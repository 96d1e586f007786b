#pragma once

#include "games/drills/teamflow/OrderedBoardRule.h"

namespace TeamFlow {

// Round after round against the clock: completed rounds lead to higher levels, whose points are then paid a
// second time. In the Survival mode there is one round, and each free place gets the next number.
class TwoPlayerOrderedReactionGameRule : public OrderedBoardRule {
public:
    glm::vec3 levelBonusLocation {0}; // set by the scene

protected:
    void StartGame() override;
    void EndGame() override;

    void HandleSlotAvailable(Slot& slot) override;
    void HandlePointsWon(int points) override { levelTotalScore_ += points; }
    void HandleLevelDown(LevelChangeReason reason) override;

private:
    bool IsBoardEmpty() const;
    void HandleRoundCompleted();
    void HandleLevelUp();

    int levelTotalScore_ = 0; // since the level last changed
};

} // namespace TeamFlow
