#pragma once // not used by the application yet

#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

// Moves its body sideways, evenly.
class ScrollingObject : public Component {
public:
    float scrollSpeed = 0.005f;

protected:
    void OnStart() override { object().Find<RigidBody>()->SetVelocity({scrollSpeed, 0}); }
};
