/*
 * Drives a tool's body after a hand by velocity: each frame it takes the goal, holds it and the
 * body to one player's half if an index is set, and lets the physics move the body.
 */
#include "games/party/kit/PlayerHandColliderWithVelocity.h"

#include "engine/core/Smoothing.h"
#include "games/party/core/Players.h"

namespace Bomblin {

void PlayerHandColliderWithVelocity::OnCreated() {
    rigidBody = object().Find<RigidBody>();
    collider = object().Find<Collider>();
    collider->SetEnabled(false);
    if (image)
        image->SetActive(true);
}

void PlayerHandColliderWithVelocity::ActivateHands(std::optional<int> playerIndexForHorizontalConstraint) {
    collider->SetEnabled(true);
    playerIndex = playerIndexForHorizontalConstraint;
}

void PlayerHandColliderWithVelocity::TeleportToInputNode() {
    transform().SetPosition(inputNode->transform().position());
}

void PlayerHandColliderWithVelocity::OnFrame() {
    glm::vec3 position = transform().position();
    glm::vec3 target = goal();
    if (playerIndex) {
        const float side = SideOf(*playerIndex);
        if (target.x * side < 0)
            target.x = 0;
        if (position.x * side < 0) {
            position.x = 0;
            transform().SetPosition(position);
        }
    }
    // The new position that this returns is dropped, as only the velocity it updates is wanted;
    // that also carries over to the next frame.
    SmoothDamp(position, target, velocity, dampingTimeWindow);
    rigidBody->SetVelocity(velocity);
}

} // namespace Bomblin
