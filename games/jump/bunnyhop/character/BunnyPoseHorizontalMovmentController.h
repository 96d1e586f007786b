#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "gameframework/kit/body/JoystickController.h"
#include "games/jump/bunnyhop/character/BunnyHopControlType.h"
#include "games/jump/platformer/Character.h"
#include "games/jump/platformer/CharacterHorizontalMovement.h"

#include <map>

namespace BunnyHop {

using BunnyHopControlTypeJoystickControllerDict = std::map<BunnyHopControlType, Ref<JoystickController>>;

// Steers the character left and right by one of several joysticks on the player's body.
class BunnyPoseHorizontalMovmentController : public Component {
public:
    // Set by the scene
    Ref<Platformer::Character> character;
    float movingAreaWidth = 1; // where a joystick value of 1 leads
    BunnyHopControlType bunnyHopControlType = BunnyHopControlType::Belly;
    BunnyHopControlTypeJoystickControllerDict controllers;

    void UseControlType(BunnyHopControlType type) { bunnyHopControlType = type; }
    BunnyHopControlInputMode bunnyHopControlInputMode() const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    float JoystickValue() const;

    Ref<Platformer::CharacterHorizontalMovement> horizontalMovementAbility_;
};

} // namespace BunnyHop
