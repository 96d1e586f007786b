#pragma once

#include "engine/input/Keys.h"
#include "engine/scene/Component.h"

namespace Platformer {

// The controls of a character. The keyboard works them, and so may a game.
class CharacterInput : public Component {
public:
    float horizontalMovement() const { return HorizontalAxis(); }
    bool WasJumpPressed() const { return WentDown(Key::Up); }

    void PressJetpackButton() { ++jetpackPresses_; }
    void ReleaseJetpackButton() { jetpackPresses_ = std::max(0, jetpackPresses_ - 1); }
    void ReleaseAllButtons() { jetpackPresses_ = 0; }
    bool IsJetpackButtonHeld() const { return jetpackPresses_ > 0; } // until each press is released

private:
    int jetpackPresses_ = 0;
};

} // namespace Platformer
