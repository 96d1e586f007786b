/*
 * Reports uploads, the files kept on the device, and videos that are shared or saved. The first
 * two functions filter what they are given and may send nothing. Saving a video goes through the
 * sharing function, so both arrive as the same event and differ by their target.
 */
#include "foundation/analytics/RecordingEvents.h"

#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"

namespace Analytics {

void TrackUploadTaskStatus(const std::string& taskId, UploadState state) {
    static constexpr TrackedEvent<Text, UploadState> event {"upload_task", "task_id", "state"};
    // Other states are dropped, so a caller may report each change and just the two outcomes are
    // sent.
    if (state == UploadState::Succeeded || state == UploadState::Failed)
        event(taskId, state);
}

void SessionFileManagerStats(FileStats uploads, FileStats cache, FileStats temp) {
    static constexpr TrackedEvent<int, std::int64_t, int, std::int64_t, int, std::int64_t> event {
        "local_session_files_stats", "upload_files_count", "upload_files_total_bytes", "cache_files_count",
        "cache_files_total_bytes", "temp_files_count", "temp_files_total_bytes"};
    // Uploads alone decide: with 0 uploads and 12 cached files nothing is sent.
    if (uploads.count != 0)
        event(uploads.count, uploads.totalBytes, cache.count, cache.totalBytes, temp.count, temp.totalBytes);
}

void TrackCompleteVideoSharing(
    const ActivityBase& game, bool isPersonalBest, ShareResult result, const std::string& shareTarget) {
    static constexpr TrackedEvent<ActivityBase, bool, ShareResult, Text> event {
        "complete_video_sharing", "is_personal_best", "share_result", "share_target"};
    event(game, isPersonalBest, result, shareTarget);
    AnalyticsManager::shared().TrackBranchEventOnce("EXPORT_VIDEO", PlayerPrefsStore::hasExportedVideo);
}

// Names saving to the gallery as if it were a share target. Platforms other than Android and iOS
// give an empty text.
static const char* Gallery() {
    if (Utils::isAndroid())
        return "com.google.android.SaveToCamera";
    return Utils::isIos() ? "com.apple.UIKit.activity.SaveToCameraRoll" : "";
}

void TrackCompleteVideoSaving(const ActivityBase& game, bool isPersonalBest, bool succeeded) {
    // A failed save is sent too, as NotShared.
    TrackCompleteVideoSharing(
        game, isPersonalBest, succeeded ? ShareResult::Shared : ShareResult::NotShared, Gallery());
}

} // namespace Analytics
