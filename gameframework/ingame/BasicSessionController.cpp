/*
 * Completes an ended session with its end time and score, and sends it to the backend. A score
 * that the game has set goes before the one on the score controller.
 */
#include "gameframework/ingame/BasicSessionController.h"

#include "engine/core/World.h"
#include "gameframework/ingame/SaveSession.h"
#include "gameframework/kit/hud/ScoreController.h"

#include <fmt/format.h>

void BasicSessionController::EndSession(
    const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) {
    SessionController::EndSession(session, isEndedCompletely, isRestart);
    Log(LogLevel::Line,
        fmt::format("BasicSessionController: end session, game Id = {}, local Id = {}",
            GameIdMethods::Name(session->gameId), session->localId));
    session->endTime = DateTime::LocalNow();
    // A session that really ended with 0 also comes here and takes the controller's score.
    if (session->score == 0) // unless the game has set its own
        session->score = FinalScore();
    // Not awaited: the caller goes on while the request is still under way.
    Forget(SaveSession(ParseGraphQLManager::instance().CreateSession(session->localId,
        std::string(GameIdMethods::StringValue(session->gameId)), session->startTime, session->endTime,
        session->hasVideo, session->score)));
}

float BasicSessionController::FinalScore() const {
    // The controller set by the scene wins over the tagged one. With neither, the score is 0.
    if (scoreController)
        return float(scoreController->score);
    const Ref<SceneObject> object = World::Current().scenes.root().FindTagged("ScoreController");
    const Ref<ScoreController> found = object ? object->Find<ScoreController>() : Ref<ScoreController>();
    return found ? float(found->score) : 0;
}
