#include "gameframework/views/history/SessionVideoViewModel.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetGameSessionByLocalId.h"
#include "engine/async/TaskGroups.h"
#include "foundation/Logger.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "media/files/SessionFileManager.h"
#include "media/sharing/VideoShareUtils.h"

static constexpr SceneRecorder::Quality videoQuality = SceneRecorder::Quality::p720;

// The deletion goes on when the player has left the screen, so it needs nothing of the model.

static Task<void> DeleteLocalVideo(std::string sessionLocalId) {
    co_await OnWorker();
    SessionFileManager::PurgeSingleFile(sessionLocalId);
}

static Task<void> DeleteRemoteVideoAsync(std::string sessionLocalId) {
    ParseGraphQLManager& backend = ParseGraphQLManager::instance();
    try {
        const auto answer = co_await First(backend.GetGameSessionByLocalId(sessionLocalId));
        if (!answer.data)
            answer.ThrowIfErrors();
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

static Task<void> DeleteVideo(std::string sessionLocalId) {
    std::vector<Task<void>> deletions;
    deletions.push_back(DeleteLocalVideo(sessionLocalId));
    deletions.push_back(DeleteRemoteVideoAsync(sessionLocalId));
    co_await All(std::move(deletions));
}

SessionVideoViewModel::SessionVideoViewModel(
    std::string url, std::string localId, std::shared_ptr<ActivityBase> activity, bool isBest)
    : showShareVideoButton(VideoShareUtils::IsShareVideoAllowed()),
      showDownloadButton(VideoShareUtils::IsShareVideoAllowed()),
      videoUrl(std::move(url)),
      sessionLocalId(std::move(localId)),
      game(std::move(activity)),
      isPersonalBest(isBest) {
    onConfirmDeleteVideo.Subscribe(*this, [this] {
        videoDeleteTask = DeleteVideo(sessionLocalId);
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

Task<std::optional<std::string>> SessionVideoViewModel::GetVideoUrl() {
    if (!videoUrl.empty())
        co_return videoUrl;
    const auto file = co_await SessionFileManager::instance().GetSessionVideo(sessionLocalId, videoQuality);
    co_return file ? std::optional(file->string()) : std::nullopt;
}
