/*
 * Holds what a round with lives needs and sets up the scores before it starts. The scene fills the
 * public fields; the arrays are indexed by player, so equal indices belong together. The number of
 * lives is read in Prepare and the duration in StartGame, so another config has to be put in
 * before both.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/kit/PoseNodeAttacker.h"
#include "games/party/minigames/rocketwrangler/RocketAttacker.h"
#include "games/party/minigames/rocketwrangler/RocketAttackerSpawnManager.h"
#include "games/party/minigames/rocketwrangler/RocketWranglerGameConfig.h"
#include "games/party/scores/HealthBarController.h"
#include "games/party/scores/LivesScore.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>

namespace Bomblin::RocketWrangler {

// A rocket that reaches its mark costs a life, and the last life ends the game.
class RocketWranglerGameRule : public MinigameRule {
public:
    // Set by the scene
    std::shared_ptr<const RocketWranglerGameConfig> gameConfig = std::make_shared<RocketWranglerGameConfig>();
    Template<RocketAttacker> rocketTemplate;
    std::shared_ptr<AudioClip> backgroundAudio;
    std::shared_ptr<AudioClip> endGameAudio; // may be missing
    std::array<Ref<PoseFollower>, playerCount> poseFollowers;
    // Each has a gameConfig of its own, which has to be replaced along with the one above.
    std::array<Ref<RocketAttackerSpawnManager>, playerCount> spawnManagers;
    std::array<Ref<HealthBarController>, playerCount> healthBars;

protected:
    // ShowLives casts the scores to LivesScore, so the type here and there must agree.
    void Prepare() override { SetupScores<LivesScore>(true, gameConfig->numberOfLives); }
    void StartGame() override;
    void HandlePoseDetected(const PoseDetection& detection) override;
    void EndGame() override;

private:
    void HandleScoreChanged(const ScoreChangedEvent& change);
    void ShowLives(int playerIndex) const;
};

} // namespace Bomblin::RocketWrangler
