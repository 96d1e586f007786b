/*
 * Declares the rule that keeps the score: the stage judges the poses and reports who won a round,
 * and this rule turns that into points and decides when to stop.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Ref.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/minigames/copycat/CopyCatGameConfig.h"
#include "games/party/minigames/copycat/CopyCatStage.h"

#include <array>
#include <memory>

namespace Bomblin::CopyCat {

// Counts the rounds that each player wins on the stage.
class CopyCatGameRule : public MinigameRule {
public:
    // Set by the scene
    std::shared_ptr<const CopyCatGameConfig> gameConfig = std::make_shared<CopyCatGameConfig>();
    std::shared_ptr<AudioClip> backgroundAudio;
    // Must be set before Prepare, which subscribes to its event.
    Ref<CopyCatStage> stage;
    // Indexed by player, and handed to ChangeScore with each point.
    std::array<glm::vec2, playerCount> playerPopScorePositions {};

protected:
    void Prepare() override;
    void StartGame() override;
    void EndGame() override;

private:
    void HandleScoreUpdated(int playerIndex, int delta);
};

} // namespace Bomblin::CopyCat
