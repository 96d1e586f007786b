/*
 * Turns a request and a moment of footing into one launch: each is kept as a deadline in game
 * seconds, and both must still be open in the same frame.
 */
#include "games/jump/platformer/CharacterJump.h"

#include "engine/core/Time.h"
#include "games/jump/platformer/CharacterController.h"

namespace Platformer {

void CharacterJump::JumpStart() {
    wantedUntil_ = Now().gameSeconds() + bufferSeconds;
    JumpIfPossible();
}

void CharacterJump::OnFrame() {
    if (readsInput && character().input().WasJumpPressed())
        JumpStart();
    else
        JumpIfPossible();
}

void CharacterJump::JumpIfPossible() {
    CharacterController& controller = character().controller();
    const double now = Now().gameSeconds();
    if (controller.IsGrounded())
        possibleUntil_ = now + coyoteSeconds;
    const bool isRising = controller.velocity.y > 0; // something else has launched us
    if (!isPermitted || isRising || now > wantedUntil_ || now > possibleUntil_)
        return;

    // Closing both means that one request gives one jump, and leftover coyote time can't give
    // another in the air.
    wantedUntil_ = possibleUntil_ = -1;
    controller.Launch(jumpHeight);
    PlayStartFeedbacks();
    jumped.Raise();
}

} // namespace Platformer
