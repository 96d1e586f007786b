#include "admin/console/AdminVideos.h"

#include "admin/console/AdminTableView.h"
#include "admin/console/AdminUIView.h"
#include "admin/console/AdminUIViewModel.h"
#include "admin/console/StaffBackend.h"
#include "admin/console/VideoGridView.h"
#include "backend/ParseGraphQLManager.h"
#include "engine/input/Clipboard.h"
#include "engine/net/HttpAddress.h"
#include "foundation/Logger.h"
#include "gameframework/views/history/SessionVideoViewModel.h"
#include "media/files/SessionFileManager.h"

#include <fmt/format.h>

static constexpr SceneRecorder::Quality quality = SceneRecorder::Quality::p720;

AdminVideos::AdminVideos(AdminUIView& view) : view_(view), model_(view.model()) {}

AdminVideos::operator const CancellationToken&() const { return view_; }

void AdminVideos::SetActiveTableSelectedRow(int index) {
    if (view_.activeTable)
        view_.activeTable->SetSelectedRow(index);
}

void AdminVideos::LogMissingVideo(const std::string& localId) {
    model_.Log("The video " + localId + " doesn't exist.");
}

// ---- The video of one session ------------------------------------------------------------------------

Task<void> AdminVideos::HandleSessionTableDownloadVideo(
    int index, std::string localId, std::optional<std::string> url) {
    SetActiveTableSelectedRow(index);
    if (url)
        DownloadVideoWithUrl(*url, localId);
    else
        co_await DownloadVideo(localId);
}

Task<void> AdminVideos::DownloadVideo(std::string localId) {
    if (!view_.videoSingleView)
        co_return;
    model_.Log("Downloading video " + localId + " ...");
    const int request = ++lastRequest_;
    std::string url;
    try {
        const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
        url = (co_await backend->GetSessionVideoUrl(localId)).downloadUrl.value_or("");
    } catch (const std::exception& error) {
        Logger::Log(error.what());
    }
    if (url.empty())
        LogMissingVideo(localId);
    else if (request == lastRequest_)
        DownloadVideoWithUrl(url, localId);
}

// Without an address, the player looks for it by its id.
void AdminVideos::DownloadVideoWithUrl(const std::string& url, const std::string& localId) {
    if (!view_.videoSingleView)
        return;
    if (url.empty() ? SessionFiles::IsSessionId(localId) : IsWebAddress(url))
        view_.videoSingleView->sessionVideoViewModels.Set(
            {std::make_shared<SessionVideoViewModel>(url, localId)});
    else
        LogMissingVideo(localId);
}

// ---- Some videos of one user -------------------------------------------------------------------------

Task<void> AdminVideos::HandleRecordingStatsTableDownloadVideo(
    int index, std::string userId, std::optional<GameId> gameId, bool shouldApplyTimeFilter) {
    constexpr int sampleCount = 6;
    SetActiveTableSelectedRow(index);
    co_await ReportFailure(
        model_, DownloadRandomSessionVideos(userId, gameId, shouldApplyTimeFilter, sampleCount));
}

Task<void> AdminVideos::DownloadRandomSessionVideos(
    std::string userId, std::optional<GameId> gameId, bool shouldApplyTimeFilter, int limit) {
    if (!view_.videoGridView)
        co_return;
    const DateRange range = model_.inputDateRange.value();
    const DateTime start =
        shouldApplyTimeFilter ? DateRangeMethods::GetStartTime(range) : *DateTime::Parse("2021-01-01");
    const DateTime end = shouldApplyTimeFilter ? DateRangeMethods::GetEndTime(range)
                                               : DateTime::UtcNow() + std::chrono::days(1);
    model_.Log(fmt::format("Downloading random videos of user {} ({}) ...", userId,
        shouldApplyTimeFilter ? DateRangeMethods::StringValue(range) : "All Time"));

    const int request = ++lastRequest_;
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    const auto answer = co_await backend->GetUserRandomSessions(
        userId, gameId, start.unixSeconds(), end.unixSeconds(), limit);
    std::vector<VideoGridView::Video> videos;
    for (const ParseGraphQLManager::GetUserRandomSessionsDataRow& row : answer.result) {
        const std::string url = IsWebAddress(row.downloadUrl) ? row.downloadUrl : "";
        videos.push_back(std::make_shared<SessionVideoViewModel>(url, row.localId));
    }
    if (videos.empty())
        model_.Log("Cannot get sample videos from user " + userId);
    else if (request == lastRequest_)
        view_.videoGridView->sessionVideoViewModels.Set(videos);
}

// ---- Taking a video along ----------------------------------------------------------------------------

// An id that would lead out of the directory is refused where the name of its file is made.
static Task<std::filesystem::path> SaveToWorkingDirectory(std::string url, std::string localId) {
    const std::filesystem::path destination = std::filesystem::current_path()
        / SessionFiles::GetLocalSessionVideoPath(localId, quality, SessionFiles::Location::Cache).filename();
    if (!url.empty()) {
        co_await SessionFiles::DownloadFile(url, destination);
        co_return destination;
    }
    const std::optional<std::filesystem::path> file =
        co_await SessionFileManager::instance().GetSessionVideo(localId, quality);
    if (!file)
        throw std::runtime_error("There is no video of the session " + localId);
    co_await OnWorker();
    std::filesystem::copy_file(*file, destination);
    co_return destination;
}

Task<void> AdminVideos::DownloadVideo(std::shared_ptr<SessionVideoViewModel> video) {
    model_.Log("Downloading video to local ...");
    try {
        const std::filesystem::path destination =
            co_await SaveToWorkingDirectory(video->videoUrl, video->sessionLocalId);
        model_.Log("Downloaded video to " + destination.string());
    } catch (const std::exception& error) {
        Logger::LogError(error.what());
        model_.Log("Unable to download video.");
    }
}

void AdminVideos::CopyVideoUrlToClipboard(const SessionVideoViewModel& video) {
    const std::string url = video.videoUrl.empty()
        ? SessionFileManager::instance().GetRemoteSessionVideoPath(video.sessionLocalId, quality)
        : video.videoUrl;
    SetClipboardText(url);
    model_.Log("Copied video URL: " + url);
}
