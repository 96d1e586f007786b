#pragma once

#include "engine/core/Smoothing.h"
#include "engine/core/Time.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

namespace Bomblin {

// Moves the body on its object after a point of a player's body, by its velocity.
class NodeChaser : public Component {
public:
    Ref<SceneObject> inputNode;
    float dampingTimeWindow = 0.05f; // seconds that it lags behind

protected:
    void OnPhysicsStep() override {
        const glm::vec3 position = transform().position();
        const glm::vec3 next = SmoothDamp(position, inputNode->transform().position(), velocity_,
            dampingTimeWindow, Time::physicsStepSeconds);
        object().Find<RigidBody>()->SetVelocity((next - position) / Time::physicsStepSeconds);
    }

private:
    glm::vec3 velocity_ {0};
};

} // namespace Bomblin
