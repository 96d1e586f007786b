/*
 * Turns the chosen joystick into a sideways speed, once a frame. The control type selects both the
 * joystick and the meaning of its value: a place to reach or a speed to keep.
 */
#include "games/jump/bunnyhop/character/BunnyPoseHorizontalMovmentController.h"

namespace BunnyHop {

using enum BunnyHopControlType;

void BunnyPoseHorizontalMovmentController::OnStart() {
    horizontalMovementAbility_ = character->FindAbility<Platformer::CharacterHorizontalMovement>();
}

BunnyHopControlInputMode BunnyPoseHorizontalMovmentController::bunnyHopControlInputMode() const {
    return bunnyHopControlType == TwoHandsSeparate ? BunnyHopControlInputMode::Continuous
                                                   : BunnyHopControlInputMode::Direct;
}

float BunnyPoseHorizontalMovmentController::JoystickValue() const {
    const auto valueOf = [this](BunnyHopControlType type) { return controllers.at(type)->joystickValue.x; };
    // The hands add up: 0.3 and -0.3 cancel out, and the hero stands still.
    if (bunnyHopControlType == TwoHandsSeparate)
        return valueOf(TwoHandsSeparateLeftHand) + valueOf(TwoHandsSeparateRightHand);
    const bool isHalf =
        bunnyHopControlType == TwoHandsSeparateLeftHand || bunnyHopControlType == TwoHandsSeparateRightHand;
    return isHalf ? 0 : valueOf(bunnyHopControlType);
}

// Direct steering is a proportional controller: the farther from its goal, the faster the character goes.
void BunnyPoseHorizontalMovmentController::OnFrame() {
    float input = JoystickValue();
    // With a width of 1.1, a value of 0.5 leads to x = 0.55. At x = 0.33 the input is 0.5 - 0.3 =
    // 0.2 of the full speed, and it reaches 0 at the goal.
    if (bunnyHopControlInputMode() == BunnyHopControlInputMode::Direct)
        input -= character->transform().position().x / movingAreaWidth;
    horizontalMovementAbility_->SetHorizontalMove(input * horizontalMovementAbility_->movementSpeed);
}

} // namespace BunnyHop
