#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/party/kit/PoseNodeAttackerSpawnManager.h"
#include "games/party/minigames/rocketwrangler/CannonBehaviour.h"
#include "games/party/minigames/rocketwrangler/RocketAttacker.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerGameConfig.h"

#include <memory>
#include <set>
#include <vector>

namespace Bomblin::RocketWrangler {

// Has a cannon fire at one player: at its pace, and at once when no rocket is left.
class RocketAttackerSpawnManager : public PoseNodeAttackerSpawnManager<RocketAttacker> {
public:
    // Set by the scene
    std::shared_ptr<const RocketWranglerGameConfig> gameConfig = std::make_shared<RocketWranglerGameConfig>();
    Ref<CannonBehaviour> cannon;

    void StartSpawn(
        int playerIndex, PoseFollower& poseFollower, std::vector<Template<RocketAttacker>> templates);

protected:
    RocketAttacker& SpawnAttacker(int playerIndex, NodeKey key, SceneObject& node, int templateIndex,
        const std::set<NodeKey>& validNodes) override;

private:
    float SpawnInterval() const;
    void HandleHuntEnded(const RocketAttackerConfig& hunt);
};

} // namespace Bomblin::RocketWrangler
