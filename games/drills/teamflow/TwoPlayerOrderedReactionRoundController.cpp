/*
 * Keeps the progress of a round as a few counters and a phase. ResetRound picks the first phase,
 * IsExpectedTarget judges a touched target against it, and HandleGoodHit moves on, trusting the
 * caller to have asked first.
 */
#include "games/drills/teamflow/TwoPlayerOrderedReactionRoundController.h"

#include "games/drills/targets/HittableTarget.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionLevel.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionTarget.h"

namespace TeamFlow {

using TargetType = TwoPlayerOrderedReactionTarget::TargetType;

void TwoPlayerOrderedReactionRoundController::ResetRound(const TwoPlayerOrderedReactionLevel& level) {
    if (level.numOfOrderedTargetsPerPlayer < 1 && level.numOfBonusTargets < 1)
        throw std::logic_error("Not expected level set up");
    // A level without numbers starts with its bonus targets.
    phase_ = level.numOfOrderedTargetsPerPlayer >= 1 ? Phase::OrderedTarget : Phase::BonusTarget;
    // With an end of 0 and 1 expected, the round counts as completed. The highest number must be
    // set before the first good hit, or that hit would already open the bonus phase.
    roundEndTargetId = 0;
    expectedOrderedTargetId = 1;
    numOfBonusTargetHit = 0;
}

bool TwoPlayerOrderedReactionRoundController::IsExpectedTarget(const SceneObject& target) const {
    const Ref<HittableTarget> hittable = target.Find<HittableTarget>();
    if (!hittable)
        return false;
    if (phase_ == Phase::BonusTarget)
        return TwoPlayerOrderedReactionTarget::IsType(target, TargetType::BonusTarget);
    return TwoPlayerOrderedReactionTarget::IsType(target, TargetType::OrderedTarget)
        && hittable->TargetId() == expectedOrderedTargetId;
}

void TwoPlayerOrderedReactionRoundController::HandleGoodHit() {
    if (phase_ == Phase::BonusTarget) {
        ++numOfBonusTargetHit;
        return;
    }
    // With 3 as the highest number, the third hit makes 4 expected, and 4 > 3 starts the bonus
    // phase.
    ++expectedOrderedTargetId;
    if (IsRoundCompleted())
        phase_ = Phase::BonusTarget;
}

bool TwoPlayerOrderedReactionRoundController::IsLevelCompleted(
    const TwoPlayerOrderedReactionLevel& level) const {
    return numOfRounds >= level.numOfRoundsToNextLevel;
}

} // namespace TeamFlow
