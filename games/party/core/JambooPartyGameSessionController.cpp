/*
 * Completes a session with its end time, scores and player names, then sends it off to be stored.
 * Both score controllers have to be set, or it throws before anything is sent.
 */
#include "games/party/core/JambooPartyGameSessionController.h"

#include "backend/ParseGraphQLManager.h"
#include "engine/async/Task.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/SaveSession.h"

#include <fmt/format.h>

#include <stdexcept>

namespace Bomblin {

void JambooPartyGameSessionController::EndSession(
    const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) {
    // The base class comes first, so its part of the ending is done even if a missing controller
    // throws below.
    SessionController::EndSession(session, isEndedCompletely, isRestart);
    Log(LogLevel::Line,
        fmt::format("JambooPartyGameSessionController: end session, game Id = {}, local Id = {}",
            GameIdMethods::Name(session->gameId), session->localId));
    if (!leftScoreController)
        throw std::logic_error("Left Score Controller is not set");
    if (!rightScoreController)
        throw std::logic_error("Right Score Controller is not set");

    session->endTime = DateTime::LocalNow();
    session->leftPlayerScore = float(leftScoreController->score());
    session->rightPlayerScore = float(rightScoreController->score());
    session->overrideLeftPlayerName = overrideLeftPlayerName;
    session->overrideRightPlayerName = overrideRightPlayerName;
    // The request takes its values from the session, so the end time and the scores must be
    // written before it. Nobody waits for it: the game goes on while it is under way.
    Forget(SaveSession(ParseGraphQLManager::instance().CreateBattleSession(session->localId,
        std::string(GameIdMethods::StringValue(session->gameId)), session->startTime, session->endTime,
        session->hasVideo, session->leftPlayerScore, session->rightPlayerScore)));
}

} // namespace Bomblin
