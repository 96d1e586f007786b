#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioClip.h"
#include "engine/physics/Touching.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/slapfish/SlapFishGameConfig.h"

#include <memory>
#include <optional>
#include <set>

namespace Bomblin::SlapFish {

// A player's head. A fish that hits it stuns the player, who cannot be hit again for a while.
class HeadNestBehaviour : public Component {
public:
    static constexpr const char* tag = "Head";

    // Set by the scene
    Ref<SceneObject> inputNode; // the nose; without one, it stays where it is
    Ref<StandingNose> nose;     // on it, if slapped fish are to fly as high as the head is; may be missing
    int playerIndex = 0;
    std::shared_ptr<const SlapFishGameConfig> gameConfig = std::make_shared<SlapFishGameConfig>();
    Template<SceneObject> headHitParticleSystem; // like the next one, it may be missing
    Template<SceneObject> stunnedCircleParticleSystem;
    std::shared_ptr<AudioClip> hitSound;

    Event<int, glm::vec2> headHitByFish; // the player's index, and where

    bool isStunned() const;
    float heightOverAdults() const { return nose ? nose->height() - StandingNose::adultHeight : 0; }

protected:
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    void HandleContact(const Contact& contact);

    std::set<std::uint64_t> alreadyCollidedFishIds_;
    std::optional<double> stunnedStartTime_; // in game seconds
};

} // namespace Bomblin::SlapFish
