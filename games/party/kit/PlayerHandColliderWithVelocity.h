#pragma once

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

#include <optional>

namespace Bomblin {

// A tool that chases a player's hand. It is moved by its velocity and never put somewhere, so that what it
// meets feels how hard it was swung. Its object has a body and a collider.
class PlayerHandColliderWithVelocity : public Component {
public:
    static constexpr float dampingTimeWindow = 0.05f; // seconds that it lags behind

    // Set by the scene
    Ref<SceneObject> inputNode;
    Ref<SceneObject> image; // may be missing

    // Until then it meets nothing. With a player's index, it stays on that player's half.
    void ActivateHands(std::optional<int> playerIndexForHorizontalConstraint);
    void TeleportToInputNode();

    float velocityY() const { return velocity.y; }

protected:
    void OnCreated() override;
    void OnFrame() override;

    virtual glm::vec3 goal() const { return inputNode->transform().position(); }

    glm::vec3 velocity {0};
    Ref<RigidBody> rigidBody;
    Ref<Collider> collider;
    std::optional<int> playerIndex;
};

} // namespace Bomblin
