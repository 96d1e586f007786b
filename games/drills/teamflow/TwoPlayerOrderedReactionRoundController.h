#pragma once

class SceneObject;

namespace TeamFlow {

class TwoPlayerOrderedReactionLevel;

// How far a round has come: first the numbers in order, then the bonus targets.
class TwoPlayerOrderedReactionRoundController {
public:
    enum class Phase { OrderedTarget, BonusTarget };

    int expectedOrderedTargetId = 1;
    int roundEndTargetId = 0; // the highest number
    int numOfBonusTargetHit = 0;
    int numOfRounds = 0; // completed on this level

    Phase phase() const { return phase_; }

    void ResetRound(const TwoPlayerOrderedReactionLevel& level); // throws for a level without any targets
    bool IsExpectedTarget(const SceneObject& target) const;
    void HandleGoodHit();
    bool IsRoundCompleted() const { return expectedOrderedTargetId > roundEndTargetId; }
    bool IsLevelCompleted(const TwoPlayerOrderedReactionLevel& level) const;

private:
    Phase phase_ = Phase::OrderedTarget;
};

} // namespace TeamFlow
