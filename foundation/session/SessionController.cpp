/*
 * Creates sessions and announces their beginning and end. Subscribers receive the same shared
 * object as the caller, so what is filled in later is visible to them as well.
 */
#include "foundation/session/SessionController.h"

#include "engine/core/Log.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/settings/PlayerPrefsStore.h"

#include <fmt/format.h>

std::shared_ptr<Session> SessionController::CreateSession(const ActivityBase& activity) {
    // Whether there is a video is settled by the setting at this moment; changing it later doesn't
    // alter the session.
    const auto session =
        std::make_shared<Session>(activity.id, DateTime::LocalNow(), PlayerPrefsStore::saveVideo.value());
    Log(LogLevel::Line,
        fmt::format("SessionController: create session, game Id = {}, local Id = {}",
            GameIdMethods::Name(session->gameId), session->localId));
    sessionCreated.Publish({session});
    return session;
}

void SessionController::EndSession(
    const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) {
    sessionEnded.Publish({session, isEndedCompletely, isRestart});
}
