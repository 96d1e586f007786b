#pragma once

#include "engine/async/Task.h"
#include "foundation/catalogue/GameId.h"

#include <optional>
#include <string>

class AdminUIView;
class AdminUIViewModel;
class SessionVideoViewModel;

// Shows the videos of the console's rows, and saves them. Their ids and addresses come from the backend,
// where any client may have written them: none leads to a file of this machine.
class AdminVideos {
public:
    explicit AdminVideos(AdminUIView& view);

    // These mark the row. One that has an address needs no look-up.
    Task<void> HandleSessionTableDownloadVideo(
        int index, std::string localId, std::optional<std::string> url);
    Task<void> HandleRecordingStatsTableDownloadVideo(
        int index, std::string userId, std::optional<GameId> gameId, bool shouldApplyTimeFilter);

    Task<void> DownloadVideo(std::string localId);
    void DownloadVideoWithUrl(const std::string& url, const std::string& localId);
    Task<void> DownloadRandomSessionVideos(
        std::string userId, std::optional<GameId> gameId, bool shouldApplyTimeFilter, int limit);

    Task<void> DownloadVideo(std::shared_ptr<SessionVideoViewModel> video); // into the working directory
    void CopyVideoUrlToClipboard(const SessionVideoViewModel& video);

    operator const CancellationToken&() const;

private:
    void SetActiveTableSelectedRow(int index);
    void LogMissingVideo(const std::string& localId);

    AdminUIView& view_;
    AdminUIViewModel& model_;
    int lastRequest_ = 0; // answers that come after a later request are not shown
};
