#pragma once

#include "engine/async/Event.h"
#include "engine/core/Rect.h"
#include "engine/physics/Touching.h"
#include "gameframework/kit/body/StrikingHand.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/PlayerHandColliderWithVelocity.h"
#include "games/party/minigames/slapfish/FishBehaviour.h"

namespace Bomblin::SlapFish {

// A hand that slaps, as long as all of it is on its player's half.
class HandCollider : public PlayerHandColliderWithVelocity {
public:
    Event<std::uint64_t, glm::vec2> fishSlapped; // the id of its object, and where

    void UpdateColliderState(int ownerIndex) {
        const Rect bounds = collider->bounds();
        collider->SetEnabled(ownerIndex == 0 ? bounds.max.x <= 0 : bounds.min.x >= 0);
    }

protected:
    void OnStart() override {
        TeleportToInputNode();
        collider->contactBegan.Subscribe(*this, [this](const Contact& contact) { HandleContact(contact); });
        if (object().Find<StrikingHand>()) // a slap may begin with a fish on the hand
            collider->contactStayed.Subscribe(
                *this, [this](const Contact& contact) { HandleContact(contact); });
    }

private:
    void HandleContact(const Contact& contact) {
        const SceneObject& other = contact.other->object();
        if (other.tag == FishBehaviour::tag && IsStriking(object()))
            fishSlapped.Raise(other.id(), PointOf(contact));
    }
};

} // namespace Bomblin::SlapFish
