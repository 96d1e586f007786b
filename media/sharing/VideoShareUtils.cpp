/*
 * Finds the video of a session and passes it to Album, either to share it or to save a copy. The
 * plain functions do the work and put the outcome into an answer; those with analytics wrap them
 * and report to the given game, if any.
 */
#include "media/sharing/VideoShareUtils.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "foundation/catalogue/ActivityBase.h"
#include "media/files/SessionFileManager.h"
#include "media/sharing/Album.h"

#include <fmt/format.h>

namespace VideoShareUtils {

static Task<std::optional<std::filesystem::path>> FindVideo(std::string sessionId) {
    std::optional<std::filesystem::path> path =
        co_await SessionFileManager::instance().GetSessionVideo(sessionId, SceneRecorder::Quality::p720);
    if (!path)
        Log(LogLevel::Error, fmt::format("Error! Unable to get video path for session {}.", sessionId));
    co_return path;
}

Task<ShareAnswer> ShareSessionVideo(std::string sessionId) {
    const std::optional<std::filesystem::path> path = co_await FindVideo(sessionId);
    if (!path)
        co_return ShareAnswer {};
    const Album::Shared shared = co_await Album::Share(*path, Album::Kind::Videos);
    Log(LogLevel::Line, "Finished sharing!");
    co_return ShareAnswer {true, shared.result, shared.target};
}

Task<SaveAnswer> SaveSessionVideo(std::string sessionId) {
    const std::optional<std::filesystem::path> path = co_await FindVideo(sessionId);
    if (!path)
        co_return SaveAnswer {};
    // The permission is only read here, not asked for. A refusal is returned in the answer, so the
    // caller can tell it from a missing video or a failed copy, where the field stays Granted.
    const PermissionAnswer permission =
        World::Current().services.Get<Permissions>().answers.at(Permission::Storage);
    if (permission != PermissionAnswer::Granted)
        co_return SaveAnswer {.permission = permission};
    // Only saving turns exceptions into an answer; those thrown while sharing reach the caller.
    try {
        co_return SaveAnswer {true, co_await Album::Save(*path, Album::Kind::Videos)};
    } catch (const std::exception& error) { // a full disk, for example
        Log(LogLevel::Error, error.what());
        co_return SaveAnswer {};
    }
}

Task<ShareAnswer> ShareSessionVideoWithAnalytics(
    std::string sessionId, std::shared_ptr<ActivityBase> game, bool isPersonalBest) {
    // Reported before the video is looked for, so a start may have no completion after it.
    if (game)
        Analytics::TrackStartVideoSharing(*game, isPersonalBest);
    const ShareAnswer answer = co_await ShareSessionVideo(sessionId);
    // A finished answer always carries a result, which makes it valid to dereference.
    if (game && answer.done)
        Analytics::TrackCompleteVideoSharing(
            *game, isPersonalBest, *answer.result, answer.target.value_or(""));
    co_return answer;
}

Task<SaveAnswer> SaveSessionVideoWithAnalytics(
    std::string sessionId, std::shared_ptr<ActivityBase> game, bool isPersonalBest) {
    const SaveAnswer answer = co_await SaveSessionVideo(sessionId);
    // Unlike sharing, this is reported after a failure too, with the outcome as its last argument.
    if (game)
        Analytics::TrackCompleteVideoSaving(*game, isPersonalBest, answer.saved);
    co_return answer;
}

} // namespace VideoShareUtils
