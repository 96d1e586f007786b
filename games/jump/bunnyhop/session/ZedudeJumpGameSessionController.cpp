/*
 * Ends a run by sending it to the backend and then comparing it with the record stored for its
 * level. The base class finishes first; the other steps share one try block, so a standard
 * exception from them is logged and does not reach the caller.
 */
#include "games/jump/bunnyhop/session/ZedudeJumpGameSessionController.h"

#include "backend/ParseGraphQLManager.h"
#include "engine/async/Task.h"
#include "foundation/Logger.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/ingame/SaveSession.h"
#include "games/jump/bunnyhop/levels/JumpLevelRecords.h"

#include <string>

namespace BunnyHop {

namespace Stored = PlayerPrefsStore::BunnyHop;

static void KeepIfBest(const Session& session) {
    const Stored::Records records = Stored::bunnyHopRecords().value_or(Stored::Records());
    const auto best = records.find(session.levelPath);
    // A tie keeps the older record: with 30 stored, another 30 changes nothing. A level without a
    // record takes its first run whatever the score.
    if (best == records.end() || session.score > best->second.score)
        Stored::SetBunnyHopRecordForLevel(FromLocalSession(session), session.levelPath);
}

void ZedudeJumpGameSessionController::EndSession(
    const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) {
    SessionController::EndSession(session, isEndedCompletely, isRestart);
    try {
        Forget(SaveSession(ParseGraphQLManager::instance().CreateZedudeJumpSession(session->localId,
            std::string(GameIdMethods::StringValue(session->gameId)), session->startTime, session->endTime,
            session->hasVideo, session->score, session->levelPath, session->endCause, session->duration,
            session->stars, session->fruits)));
        // Records are keyed by level path, so a run without one has no place to go.
        if (!session->levelPath.empty())
            KeepIfBest(*session);
        PlayerPrefsStore::SetPlayedGameVersion(GameId::ZedudeJump, Stored::latestVersion);
    } catch (const std::exception& error) {
        Logger::LogError("Failed to save session: " + std::string(error.what()));
    }
}

} // namespace BunnyHop
