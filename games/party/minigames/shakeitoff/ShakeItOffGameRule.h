/*
 * Keeps what a round for points needs: templates and followers from the scene, and the spawners
 * that the rule makes itself. Prepare starts the music, StartGame sets up scores, timer and
 * spawners, and EndGame stops the spawners. They get the config in StartGame, so another one must
 * be set before.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/kit/PoseNodeAttacker.h"
#include "games/party/minigames/shakeitoff/ShakeItOffGameConfig.h"
#include "games/party/minigames/shakeitoff/StickyAttacker.h"
#include "games/party/minigames/shakeitoff/StickyAttackerSpawnManager.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>
#include <vector>

namespace Bomblin::ShakeItOff {

// Shaking a burr off earns points, the more the sooner; one that comes flying costs some.
class ShakeItOffGameRule : public MinigameRule {
public:
    // Set by the scene
    std::shared_ptr<const ShakeItOffGameConfig> config = std::make_shared<ShakeItOffGameConfig>();
    std::shared_ptr<AudioClip> backgroundAudio;
    std::array<Ref<PoseFollower>, playerCount> players;
    // A list for each player, by index; the scene puts one template into each.
    std::array<std::vector<Template<StickyAttacker>>, playerCount> attackerTemplates;

protected:
    int numberOfPlayers() const override { return config->numberOfPlayers; }
    void Prepare() override { PlayMusic(backgroundAudio, Looped::No, 0.65f); }
    void StartGame() override;
    void HandlePoseDetected(const PoseDetection& detection) override;
    void EndGame() override;

private:
    void HandleScoreChanged(const ScoreChangedEvent& change);

    // Empty until StartGame, then in the order of the players.
    std::vector<Ref<StickyAttackerSpawnManager>> spawnManagers_;
};

} // namespace Bomblin::ShakeItOff
