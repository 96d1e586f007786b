#pragma once

#include "engine/async/Event.h"
#include "games/jump/platformer/CharacterAbility.h"

namespace Platformer {

// Jumping off the ground. It forgives bad timing both ways: by an input buffer and by coyote time.
class CharacterJump : public CharacterAbility {
public:
    float jumpHeight = 0.5f;
    float bufferSeconds = 0.25f; // a jump that is asked for so long before a landing follows the landing
    float coyoteSeconds = 0.15f; // and so long after stepping off an edge it still works
    bool readsInput = true;      // the keyboard jumps

    Event<> jumped;

    void JumpStart();

protected:
    void OnFrame() override;

private:
    void JumpIfPossible();

    double wantedUntil_ = -1; // game seconds
    double possibleUntil_ = -1;
};

} // namespace Platformer
