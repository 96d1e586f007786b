/*
 * Ties the scene's barrels, head nests and hand colliders to the score and the course of a round.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Ref.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/minigames/slapfish/FishSpawnManager.h"
#include "games/party/minigames/slapfish/HeadNestBehaviour.h"
#include "games/party/minigames/slapfish/PlayerHandColliders.h"
#include "games/party/minigames/slapfish/SlapFishGameConfig.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>

namespace Bomblin::SlapFish {

// A slap earns points, half as many while stunned; a fish on the head costs some.
class SlapFishGameRule : public MinigameRule {
public:
    // Set by the scene
    std::shared_ptr<const SlapFishGameConfig> gameConfig = std::make_shared<SlapFishGameConfig>();
    std::shared_ptr<AudioClip> backgroundAudio;
    // This array and the two below are indexed by player. Their entries are dereferenced without a
    // check, from Prepare onwards, so the scene must fill them first.
    std::array<Ref<FishSpawnManager>, playerCount> spawnManagers;
    std::array<Ref<HeadNestBehaviour>, playerCount> playerHeadNests;
    std::array<Ref<PlayerHandColliders>, playerCount> playerHandColliders;

protected:
    void Prepare() override;
    void StartGame() override;
    void HandlePoseDetected(const PoseDetection& detection) override;
    void EndGame() override;

private:
    // The index is the slapping player's, who gains the points.
    void HandleSlap(int playerIndex, glm::vec2 point);
    // The index is that of the player who was hit, and who loses points.
    void HandleHeadHit(int playerIndex, glm::vec2 point);
};

} // namespace Bomblin::SlapFish
