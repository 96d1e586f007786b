#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/slapfish/HandCollider.h"

#include <array>
#include <set>

namespace Bomblin::SlapFish {

// Both hands of a player, who is rewarded once for each fish.
class PlayerHandColliders : public Component {
public:
    // Set by the scene
    int playerIndex = 0;
    Ref<HandCollider> leftHandCollider;
    Ref<HandCollider> rightHandCollider;

    Event<int, glm::vec2> fishSlapAwarded; // the player's index, and where

    std::array<Ref<HandCollider>, 2> GetColliders() const { return {leftHandCollider, rightHandCollider}; }

    void UpdateColliderStates() const {
        for (const Ref<HandCollider>& hand : GetColliders())
            hand->UpdateColliderState(playerIndex);
    }

protected:
    void OnCreated() override {
        for (const Ref<HandCollider>& hand : GetColliders())
            hand->fishSlapped.Subscribe(*this, [this](std::uint64_t fishId, glm::vec2 point) {
                if (awardedPointsForFishSlap_.insert(fishId).second)
                    fishSlapAwarded.Raise(playerIndex, point);
            });
    }

private:
    std::set<std::uint64_t> awardedPointsForFishSlap_;
};

} // namespace Bomblin::SlapFish
