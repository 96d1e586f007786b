/*
 * Lends the jump another height and other feedbacks, and gives both back when time is up or
 * EndBoost is called. The normal values are read once, at the start, so a boost on top of a boost
 * cannot mistake raised values for them.
 */
#include "games/jump/bunnyhop/character/CharacterJumpEnhance.h"

namespace BunnyHop {

void CharacterJumpEnhance::OnStart() {
    jump_ = character().FindAbility<Platformer::CharacterJump>();
    originalJumpingPower_ = jump_->jumpHeight;
    originalJumpStartFeedback_ = jump_->startFeedbacks;
}

void CharacterJumpEnhance::EnhanceJumpHeight(float targetJumpHeight, float seconds) {
    CancelCalls();
    isBoosted_ = true;
    PlayStartFeedbacks();
    jump_->jumpHeight = targetJumpHeight;
    jump_->startFeedbacks = boostedJumpStartFeedback;
    CallAfter(seconds, [this] { EndBoost(); });
}

void CharacterJumpEnhance::EndBoost() {
    if (!std::exchange(isBoosted_, false))
        return;
    CancelCalls();
    jump_->jumpHeight = originalJumpingPower_;
    jump_->startFeedbacks = originalJumpStartFeedback_;
    StopStartFeedbacks();
}

} // namespace BunnyHop
