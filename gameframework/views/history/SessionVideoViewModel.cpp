/*
 * Finds the video of one session and deletes it locally and at the backend. The view publishes
 * onConfirmDeleteVideo, and the handler from the constructor then starts both deletions and keeps
 * them as one task in videoDeleteTask. Neither deletion touches the model after its start, since
 * the static functions own copies of the id.
 */
#include "gameframework/views/history/SessionVideoViewModel.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetGameSessionByLocalId.h"
#include "engine/async/ResultOrEmpty.h"
#include "engine/async/TaskGroups.h"
#include "foundation/Logger.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "media/files/SessionFileManager.h"
#include "media/sharing/VideoShareUtils.h"

static Task<void> DeleteFiles(std::string sessionLocalId) {
    co_await OnWorker();
    SessionFileManager::PurgeSingleFile(sessionLocalId);
}

// The backend deletes by its own object id, so that is looked up first by the local id. Exceptions
// are logged and end here, so a failure at the backend does not fail the combined task.
static Task<void> DeleteFromBackend(std::string sessionLocalId) {
    ParseGraphQLManager& backend = ParseGraphQLManager::instance();
    try {
        const auto answer = co_await First(backend.GetGameSessionByLocalId(sessionLocalId));
        // Errors count only if there is no data at all; an answer with data is used in spite of
        // them.
        if (!answer.data)
            answer.ThrowIfErrors();
        // A session that the backend does not know has nothing to delete there, so this is no
        // error.
        if (!answer.data || answer.data->gameSessions.nodes().empty()) {
            Logger::Log("Session Info for " + sessionLocalId + " is null.");
            co_return;
        }
        const std::string objectId = answer.data->gameSessions.nodes().front().objectId;
        (co_await First(backend.DeleteGameSessionVideo(objectId))).ThrowIfErrors();
    } catch (const std::exception& error) {
        Logger::LogError(
            "Error in calling DeleteRemoteVideoAsync for session " + sessionLocalId + ". " + error.what());
    }
}

Task<void> SessionVideoViewModel::DeleteLocalVideo() const { return DeleteFiles(sessionLocalId); }
Task<void> SessionVideoViewModel::DeleteRemoteVideoAsync() const { return DeleteFromBackend(sessionLocalId); }

SessionVideoViewModel::SessionVideoViewModel(
    std::string url, std::string localId, std::shared_ptr<ActivityBase> activity, bool isBest)
    : showShareVideoButton(VideoShareUtils::IsShareVideoAllowed()),
      showDownloadButton(VideoShareUtils::IsShareVideoAllowed()),
      videoUrl(std::move(url)),
      sessionLocalId(std::move(localId)),
      game(std::move(activity)),
      isPersonalBest(isBest) {
    onConfirmDeleteVideo.Subscribe(*this, [this] {
        videoDeleteTask = All({DeleteLocalVideo(), DeleteRemoteVideoAsync()});
        // The game may be null, and its id is needed for the event.
        if (game)
            Analytics::TrackDeleteVideoPrompt(game->id, sessionLocalId);
    });
}

SessionVideoViewModel::SessionVideoViewModel(
    std::string localId, std::shared_ptr<ActivityBase> activity, bool isBest)
    : SessionVideoViewModel("", std::move(localId), std::move(activity), isBest) {}

SessionVideoViewModel::SessionVideoViewModel(std::string url, std::string localId)
    : SessionVideoViewModel(std::move(url), std::move(localId), nullptr, false) {}

SessionVideoViewModel::SessionVideoViewModel(std::string localId)
    : SessionVideoViewModel("", std::move(localId), nullptr, false) {}

// A given address wins over the search for a file. An empty result makes the view show its note.
Task<std::optional<std::string>> SessionVideoViewModel::GetVideoUrl() {
    if (!videoUrl.empty())
        co_return videoUrl;
    const auto file =
        co_await ResultOrEmpty(SessionFileManager::instance().GetSessionVideo(sessionLocalId, videoQuality));
    co_return file ? std::optional(file->string()) : std::nullopt;
}
