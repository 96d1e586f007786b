/*
 * Ties the sessions of a scene to recorders, a new one for each session. A start sets the flag and
 * makes the recorder in the background; a stop clears the flag, then either calls off a start that
 * is still under way or hands the recorder to Save, which needs nothing of this component.
 */
#include "media/recording/SceneRecordingManager.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Logger.h"
#include "foundation/analytics/RecordingEvents.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"

// Stopped after 300 seconds, the videos begun at 0, 90, 180 and 270 are 300, 210, 120 and 30
// seconds old; the one of 120 is kept. Once past 180 seconds, results are thus between 90 and 180
// long.
static constexpr std::int64_t recorderExpiryTime = 180'000'000'000;
static constexpr std::int64_t recorderSpawnInterval = 90'000'000'000;

bool SceneRecordingManager::isRecordingEnabled() const {
    return enableScreenRecording && (!Utils::isEditor() || enableScreenRecordingInPlayMode)
        && GameDataStore::instance().enableSceneRecorder;
}

void SceneRecordingManager::StartRecordingIfNeeded() {
    if (!isRecordingEnabled() || isRecording_)
        return;
    // Set before the recorder exists, so that a second call meanwhile doesn't make another.
    isRecording_ = true;
    if (cameras.empty()) {
        Log(LogLevel::Error, "Camera must be provided for SceneRecordingManager to work.");
        return;
    }
    // A stop during creation must find no recorder, rather than that of the session before.
    sceneRecorder_ = nullptr;
    start_ = Lifetime();
    Forget(StartRecording(start_));
}

Task<void> SceneRecordingManager::StartRecording(CancellationToken) {
    // Kept as a member so that a stop can tell whether it is still running.
    creation_ = SceneRecorder::CreateAsync(recordingQuality, cameras,
        AspectRatioUtils::AspectRatio::SixteenToNine, SceneRecorder::AudioInputType::CameraAudioListener,
        allowUnlimitedVideoDuration ? SceneRecorder::forever : recorderExpiryTime, recorderSpawnInterval);
    sceneRecorder_ = co_await *creation_;
    sceneRecorder_->StartRecording();
}

// Goes on when the scene is gone.
static Task<void> Save(std::shared_ptr<SceneRecorder> recorder, std::string sessionLocalId,
    std::filesystem::path path, bool shouldUpload) {
    try {
        co_await recorder->StopRecordingAsync(path);
    } catch (const std::exception& error) {
        Logger::LogError(error.what());
        Analytics::FailedToSaveRecording(sessionLocalId, error.what());
    }
    // Also reached after a failure. The upload isn't awaited, so the stop doesn't take longer for
    // it.
    if (shouldUpload)
        Forget(SessionFileManager::instance().ScanUploadDirectoryAndUpload());
}

Task<void> SceneRecordingManager::StopRecordingIfNeeded(
    std::string sessionLocalId, SessionFileManager::Location targetLocation, bool shouldUpload) {
    if (!isRecordingEnabled() || !isRecording_)
        co_return;
    isRecording_ = false;
    if (creation_ && creation_->IsRunning()) // nothing has been recorded yet
        start_.End();
    if (!sceneRecorder_) // nor will be, if none could be made
        co_return;
    const std::filesystem::path path =
        SessionFileManager::GetLocalSessionVideoPath(sessionLocalId, recordingQuality, targetLocation);
    co_await Save(sceneRecorder_, sessionLocalId, path,
        shouldUpload && targetLocation == SessionFileManager::Location::Upload);
}

void SceneRecordingManager::UnsetSceneRecorder() {
    // During a recording, the pointer belongs to the running session and has to stay.
    if (!isRecording_)
        sceneRecorder_ = nullptr;
}
