/*
 * Debounces a held pose into a shield that is up or down: a change is reported once it has lasted
 * for the threshold without a break.
 */
#include "games/drills/melee/detection/ShieldActionDetector.h"

#include "engine/core/Time.h"
#include "gameframework/kit/body/PoseNodeRelationship.h"

namespace Game::SlayAttack {

void ShieldActionDetector::OnFrame() {
    using enum ShieldState;
    const bool isHeld = std::all_of(
        constraints.begin(), constraints.end(), [](const auto& relation) { return relation->Satisfied(); });
    // A pending state still counts as the old one, so falling back to it cancels the change
    // silently and the next attempt is timed afresh.
    const bool wasUp = state_ == Up || state_ == DownPending;
    const ShieldState wanted = isHeld ? Up : Down;
    const std::int64_t now = Now().unixMilliseconds();
    if (isHeld == wasUp) {
        state_ = wanted;
    } else if (state_ == Up || state_ == Down) {
        state_ = isHeld ? UpPending : DownPending;
        pendingStartTime_ = now;
    } else if (now - pendingStartTime_ >= detectionTriggerThreshold) {
        state_ = wanted;
        shieldActionObserver.Raise(state_);
    }
}

} // namespace Game::SlayAttack
