#include "games/jump/bunnyhop/character/CharacterJumpEnhance.h"

namespace BunnyHop {

void CharacterJumpEnhance::OnCreated() {
    jump_ = character().FindAbility<Platformer::CharacterJump>();
    originalJumpingPower_ = jump_->jumpHeight;
    originalJumpStartFeedback_ = jump_->startFeedbacks;
}

void CharacterJumpEnhance::EnhanceJumpHeight(float targetJumpHeight, float seconds) {
    CancelCalls();
    PlayStartFeedbacks();
    jump_->jumpHeight = targetJumpHeight;
    jump_->startFeedbacks = boostedJumpStartFeedback;
    CallAfter(seconds, [this] { EndBoost(); });
}

void CharacterJumpEnhance::EndBoost() {
    CancelCalls();
    jump_->jumpHeight = originalJumpingPower_;
    jump_->startFeedbacks = originalJumpStartFeedback_;
    StopStartFeedbacks();
}

} // namespace BunnyHop
