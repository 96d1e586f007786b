/*
 * Keeps the character rising while the ability is permitted and its button held, and switches the
 * feedbacks when that changes.
 */
#include "games/jump/platformer/CharacterJetpack.h"

#include "engine/core/Time.h"
#include "games/jump/platformer/CharacterController.h"

namespace Platformer {

void CharacterJetpack::OnFrame() {
    const bool wasFlying = isFlying_;
    isFlying_ = isPermitted && character().input().IsJetpackButtonHeld();
    if (isFlying_ && !wasFlying)
        PlayStartFeedbacks();
    if (wasFlying && !isFlying_)
        StopStartFeedbacks();
    if (!isFlying_)
        return;

    CharacterController& controller = character().controller();
    const float lostToGravity = controller.gravity * Now().frameSeconds() / 2; // on average, in this frame
    // With gravity 10 and a 0.02 s frame, 0.1 is added; a faster rise is kept.
    controller.velocity.y = std::max(controller.velocity.y, speed + lostToGravity);
}

} // namespace Platformer
