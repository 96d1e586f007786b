/*
 * Sets the controller's sideways speed from an input, which OnFrame takes from CharacterInput if
 * readsInput is set.
 */
#include "games/jump/platformer/CharacterHorizontalMovement.h"

#include <algorithm>

namespace Platformer {

void CharacterHorizontalMovement::SetHorizontalMove(float input) {
    horizontalMove_ = input;
    // Without permission the speed is 0, whatever the input.
    character().controller().velocity.x = isPermitted ? std::clamp(input, -1.0f, 1.0f) * movementSpeed : 0;
}

void CharacterHorizontalMovement::OnFrame() {
    if (readsInput)
        SetHorizontalMove(character().input().horizontalMovement());
}

} // namespace Platformer
