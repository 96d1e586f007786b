/*
 * Declares the rule that ties nests, throwers, scores and health bars together. The scene fills
 * the public fields, and the rule's own nests are added while it runs.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/minigames/duckthegoose/AttackerSpawnManager.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameConfig.h"
#include "games/party/minigames/duckthegoose/NestBehaviour.h"
#include "games/party/scores/HealthBarController.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>

namespace Bomblin::DedoVuva {

// Junk that hits a nest costs a life. Soon after somebody's last one, the game is over.
class DuckTheGooseGameRule : public MinigameRule {
public:
    // Set by the scene
    std::shared_ptr<const DuckTheGooseGameConfig> config = std::make_shared<DuckTheGooseGameConfig>();
    std::shared_ptr<AudioClip> backgroundAudio;
    // One for each player, as the nest's colour and the way the goose faces depend on the side.
    std::array<Template<NestBehaviour>, playerCount> nestTemplates;
    // Where a nest is created, and what it follows from then on.
    std::array<Ref<SceneObject>, playerCount> noseNodes;
    std::array<Ref<HealthBarController>, playerCount> playerHealthBars;
    // Started in StartGame and stopped in EndGame, which also removes what they have sent.
    std::array<Ref<AttackerSpawnManager>, playerCount> spawnManagers;

protected:
    void Prepare() override;
    void StartGame() override;
    void HandlePoseDetected(const PoseDetection& detection) override;
    void EndGame() override;

private:
    void SpawnNest(int playerIndex);
    void HandleNestHit(int playerIndex, glm::vec2 position);

    // Empty until the player has first been seen, so check an entry before use unless the call
    // comes from that very nest.
    std::array<Ref<NestBehaviour>, playerCount> playerNests_;
};

} // namespace Bomblin::DedoVuva
