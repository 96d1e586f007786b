#pragma once

#include "games/jump/platformer/CharacterAbility.h"

namespace Platformer {

// Walking, on the ground and in the air alike.
class CharacterHorizontalMovement : public CharacterAbility {
public:
    float movementSpeed = 2; // units a second, at full input
    bool readsInput = true;  // the keyboard steers

    // From -1 for left to 1 for right; more counts as full. It holds until the next call.
    void SetHorizontalMove(float input);
    float horizontalMove() const { return horizontalMove_; }

protected:
    void OnFrame() override;

private:
    float horizontalMove_ = 0;
};

} // namespace Platformer
