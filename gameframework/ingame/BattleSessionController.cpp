/*
 * Ends a session of two players: takes both scores from the subclass, writes them with the end
 * time and the names into the session, and sends it to the backend without waiting for the reply.
 */
#include "gameframework/ingame/BattleSessionController.h"

#include "engine/core/Log.h"
#include "gameframework/ingame/SaveSession.h"

#include <fmt/format.h>

#include <stdexcept>

void BattleSessionController::EndSession(
    const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) {
    SessionController::EndSession(session, isEndedCompletely, isRestart);
    Log(LogLevel::Line,
        fmt::format("{}: end session, game Id = {}, local Id = {}", name(),
            GameIdMethods::Name(session->gameId), session->localId));
    // Both scores are read before the session is changed. If one is missing, the exception leaves
    // its scores and end time as they were and nothing is sent, though the base class has already
    // ended the session.
    const std::optional<int> leftScore = LeftScore();
    const std::optional<int> rightScore = RightScore();
    if (!leftScore)
        throw std::logic_error("Left Score Controller is not set");
    if (!rightScore)
        throw std::logic_error("Right Score Controller is not set");

    session->endTime = DateTime::LocalNow();
    session->leftPlayerScore = float(*leftScore);
    session->rightPlayerScore = float(*rightScore);
    session->overrideLeftPlayerName = overrideLeftPlayerName;
    session->overrideRightPlayerName = overrideRightPlayerName;
    // The two names stay in the session; the request carries only the scores.
    Forget(SaveSession(ParseGraphQLManager::instance().CreateBattleSession(session->localId,
        std::string(GameIdMethods::StringValue(session->gameId)), session->startTime, session->endTime,
        session->hasVideo, session->leftPlayerScore, session->rightPlayerScore)));
}
