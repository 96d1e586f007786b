#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "gameframework/toys/Toy.h"
#include "games/jump/platformer/CharacterController.h"

namespace BunnyHop {

// Moves the hero's toy by what its controller does: it looks where it goes, stretches and throws its arms up
// in the air, and is squashed by a landing.
class HeroAnimation : public Component {
public:
    // Set by the scene
    Ref<Platformer::CharacterController> controller;
    Ref<Toy> toy;

    void Spin(); // for joy

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    float flight_ = 0;  // from 0 on the ground to 1 in the air
    float squash_ = 0;  // 1 at a landing, and fades
    float heading_ = 0; // from -1 for left to 1 for right
    float spinDegrees_ = 0;
};

} // namespace BunnyHop
