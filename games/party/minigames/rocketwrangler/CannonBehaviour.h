#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/rocketwrangler/RocketAttacker.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerGameConfig.h"

#include <memory>

namespace Bomblin::RocketWrangler {

// Swells, and fires a rocket. Against a small player it aims lower, or the rockets would hardly have to turn.
class CannonBehaviour : public Component {
public:
    // Set by the scene
    std::shared_ptr<const RocketWranglerGameConfig> gameConfig;
    Ref<SceneObject> barrel;
    glm::vec2 rocketSpawnPosition {0};
    glm::vec2 rocketDirectionPosition {0}; // towards which it fires at an adult
    Ref<StandingNose> nose;                // of its player

    RocketAttacker& SpawnRocket(
        const Template<RocketAttacker>& rocketTemplate, const RocketAttackerConfig& config);

private:
    glm::vec2 Direction() const;
    void Launch(RocketAttacker& rocket) const;
};

} // namespace Bomblin::RocketWrangler
