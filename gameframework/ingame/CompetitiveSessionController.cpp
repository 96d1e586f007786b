/*
 * Adds to the end of a battle session which side is local, and reads both players' points from
 * their score controllers.
 */
#include "gameframework/ingame/CompetitiveSessionController.h"

#include "gameframework/kit/hud/ScoreController.h"

void CompetitiveSessionController::EndSession(
    const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) {
    // Written before the base class ends the session, so that the mark is already there for
    // whatever is done with the session then.
    session->leftIsLocal = leftIsLocal;
    BattleSessionController::EndSession(session, isEndedCompletely, isRestart);
}

// A side without a controller has no score at all, which differs from a score of 0.
static std::optional<int> ScoreOf(const Ref<ScoreController>& controller) {
    return controller ? std::optional(controller->score) : std::nullopt;
}

std::optional<int> CompetitiveSessionController::LeftScore() const { return ScoreOf(leftScoreController); }
std::optional<int> CompetitiveSessionController::RightScore() const { return ScoreOf(rightScoreController); }
