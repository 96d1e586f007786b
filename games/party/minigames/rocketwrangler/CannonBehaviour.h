#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/rocketwrangler/RocketAttacker.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerGameConfig.h"

#include <memory>

namespace Bomblin::RocketWrangler {

// Swells, and fires a rocket. If it knows its player's size, it and its rockets are larger or smaller by as
// much, and it stands as far below the player as it does for an adult: so all get away as easily.
class CannonBehaviour : public Component {
public:
    // Set by the scene
    std::shared_ptr<const RocketWranglerGameConfig> gameConfig = std::make_shared<RocketWranglerGameConfig>();
    Ref<Animator> anim;                       // gets "launchCannonTrigger"
    Ref<SceneObject> rocketSpawnPosition;     // turned as the rockets are at first
    Ref<SceneObject> rocketDirectionPosition; // towards which it fires
    Ref<StandingNose> nose;                   // of its player; may be missing

    RocketAttacker& SpawnRocket(
        const Template<RocketAttacker>& rocketTemplate, const RocketAttackerConfig& config);

protected:
    void OnCreated() override { placeForAdults_ = transform().position(); }
    void OnFrame() override;

private:
    glm::vec2 Direction() const;
    void Launch(RocketAttacker& rocket) const;

    glm::vec2 placeForAdults_ {0};
};

} // namespace Bomblin::RocketWrangler
