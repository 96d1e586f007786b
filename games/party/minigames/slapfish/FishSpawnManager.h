#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/minigames/slapfish/FishBehaviour.h"
#include "games/party/minigames/slapfish/SlapFishGameConfig.h"

#include <memory>
#include <optional>
#include <vector>

namespace Bomblin::SlapFish {

// Lets one player's fish leap from where it stands.
class FishSpawnManager : public Component {
public:
    // Set by the scene
    std::shared_ptr<const SlapFishGameConfig> gameConfig = std::make_shared<SlapFishGameConfig>();
    Template<FishBehaviour> fishTemplate;
    int playerIndex = 0;
    Ref<Collider> opponentHeadCollider;

    void StartSpawn(); // the first at once
    void StopSpawn() { nextSpawnDeadline_.reset(); }
    void EndGame(); // all its fish go
    float ComputeNextSpawnInterval() const { return gameConfig->spawnInterval; }

protected:
    void OnPhysicsStep() override;

private:
    std::optional<double> nextSpawnDeadline_; // in physics seconds
    std::vector<Ref<FishBehaviour>> fishesSpawned_;
};

} // namespace Bomblin::SlapFish
