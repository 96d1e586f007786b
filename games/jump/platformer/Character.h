#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "games/jump/platformer/CharacterController.h"
#include "games/jump/platformer/CharacterInput.h"

namespace Platformer {

// The hero of a platform game. Its object also has a CharacterController, a CharacterInput, a collider by
// which items notice it, and a CharacterAbility for each thing that it can do.
class Character : public Component {
public:
    Ref<SceneObject> model; // what is seen of it

    CharacterController& controller() const { return *object().Find<CharacterController>(); }
    CharacterInput& input() const { return *object().Find<CharacterInput>(); }

    template <class Ability> Ref<Ability> FindAbility() const { return object().template Find<Ability>(); }
};

} // namespace Platformer
