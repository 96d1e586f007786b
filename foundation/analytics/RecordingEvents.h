#pragma once

#include "foundation/analytics/TrackedEvent.h"

class ActivityBase;

// Recordings: their files, and what becomes of them.
namespace Analytics {

enum class ShareResult { Unknown, Shared, NotShared };
enum class UploadState { Pending, Uploading, Succeeded, Failed };

constexpr TrackedEvent<Text, Text> FailedToSaveRecording {"failed_to_save_recording", "path", "message"};
constexpr TrackedEvent<Text, Text> FailedUploadTask {"failed_upload_task", "task_id", "message"};
void TrackUploadTaskStatus(const std::string& taskId, UploadState state); // only the end of an upload

struct FileStats {
    int count = 0;
    std::int64_t totalBytes = 0;
};
void SessionFileManagerStats(FileStats uploads, FileStats cache, FileStats temp); // if there are uploads

// The first one that is shared or saved is a milestone.
constexpr TrackedEvent<ActivityBase, bool> TrackStartVideoSharing {"start_video_sharing", "is_personal_best"};
void TrackCompleteVideoSharing(
    const ActivityBase& game, bool isPersonalBest, ShareResult result, const std::string& shareTarget);
void TrackCompleteVideoSaving(const ActivityBase& game, bool isPersonalBest, bool succeeded);

} // namespace Analytics
