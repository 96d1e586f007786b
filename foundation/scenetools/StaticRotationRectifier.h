#pragma once

#include "engine/scene/SceneObject.h"

// Turns an object upright when it starts, however its parents are turned.
class StaticRotationRectifier : public Component {
public:
    // Set by the scene
    Ref<SceneObject> target;
    glm::quat targetRotation {1, 0, 0, 0};

protected:
    void OnStart() override { target->transform().SetRotation(targetRotation); }
};
