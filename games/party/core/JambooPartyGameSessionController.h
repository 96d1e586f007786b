/*
 * Finds the score of either player through the controllers the scene has set, and overrides the
 * end of a session to store both.
 */
#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/ingame/BattleSessionController.h"
#include "games/party/scores/JambooPartyScoreController.h"

#include <optional>
#include <string_view>

namespace Bomblin {

// Saves a minigame with the scores of both players.
class JambooPartyGameSessionController : public BattleSessionController {
public:
    // Set by the scene
    Ref<JambooPartyScoreController> leftScoreController;
    Ref<JambooPartyScoreController> rightScoreController;

    // Every index but 0 gives the right one. The result may be empty, so ask before using it.
    const Ref<JambooPartyScoreController>& GetScoreController(int playerIndex) const {
        return playerIndex == 0 ? leftScoreController : rightScoreController;
    }

protected:
    std::string_view name() const override { return "JambooPartyGameSessionController"; }
    std::optional<int> LeftScore() const override { return ScoreOf(leftScoreController); }
    std::optional<int> RightScore() const override { return ScoreOf(rightScoreController); }

private:
    // Empty means that no score is kept, which a score of 0 could not tell apart.
    static std::optional<int> ScoreOf(const Ref<JambooPartyScoreController>& controller) {
        return controller ? std::optional(controller->score()) : std::nullopt;
    }
};

} // namespace Bomblin
