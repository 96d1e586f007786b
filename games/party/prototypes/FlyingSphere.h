#pragma once

#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/body/JoystickController.h"

namespace Bomblin {

// A body that is steered with a part of the player's body.
class FlyingSphere : public Component {
public:
    Ref<JoystickController> joystickController; // set by the scene

protected:
    void OnFrame() override { object().Find<RigidBody>()->SetVelocity(joystickController->joystickValue); }
};

} // namespace Bomblin
