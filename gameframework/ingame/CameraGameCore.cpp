/*
 * Passes the camera's pictures and poses on while a game runs, and at its end saves the video and
 * thumbnail before the core concludes. SaveAndConclude() starts the end: a short wait, the saving,
 * HandleSaved(), and a frame later Conclude(). A pause of the program can cut the wait short, and
 * postProcessVideoState_ tells the two ways apart, so that only one of them saves.
 */
#include "gameframework/ingame/CameraGameCore.h"

#include "engine/async/Waits.h"
#include "engine/core/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/configuration/Utils.h"
#include "foundation/scenetools/ScreenDimmingDisabler.h"
#include "foundation/session/Session.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/ShowCameraFrame.h"
#include "gameframework/kit/hud/TimeController.h"
#include "media/capture/ThumbnailCapturer.h"
#include "media/files/SessionFiles.h"
#include "media/files/UnkeptSessions.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/frames/FrameInformation.h"

constexpr float secondsUntilVideoEnds = 0.5f; // so that it shows the last hit

void CameraGameCore::OnCreated() {
    object().Add<ScreenDimmingDisabler>();
    detectionManager->detectPose = GameDataStore::instance().enableCvDetection;
}

void CameraGameCore::OnStart() {
    World::Current().application.pauseChanged.Subscribe(*this, [this](bool isPaused) {
        if (isPaused && !Utils::isEditor())
            HandlePause();
    });
}

// The new Lifetime ends what still runs under the old play(), and Init lets the next game have its
// half second again.
void CameraGameCore::ForgetLastGame() {
    play_ = Lifetime();
    postProcessVideoState_ = PostProcessVideoState::Init;
}

// ---- The camera's pictures -------------------------------------------------------------------------

void CameraGameCore::SetAspect(float aspect) {
    UIRectangle& input = videoInputCanvas->rectangle();
    input.SetSize(Axis::Horizontal, input.size().y * aspect);
}

void CameraGameCore::StartDetection() {
    detection_ = Lifetime();
    // Subscribed before the manager is switched on, so that nothing it sends at once is missed.
    detectionManager->captureCameraFrame.Subscribe(
        detection_, [this](const FrameInformation& frame) { HandleCameraFrame(frame); });
    detectionManager->capturePoseDetection.Subscribe(
        detection_, [this](const PoseDetection& detection) { didCapturePose.Raise(detection); });
    detectionManager->object().SetActive(true);
}

void CameraGameCore::StopDetection() {
    detection_.End();
    detectionManager->object().SetActive(false);
}

void CameraGameCore::HandleCameraFrame(const FrameInformation& frame) {
    if (videoBackground)
        ShowCameraFrame(frame, *videoBackground, *videoFrameTransform);
}

// ---- The end of a game -----------------------------------------------------------------------------

// Nobody sees the pictures any more that the last half second would bring.
void CameraGameCore::HandlePause() {
    if (gameState() == GameState::Playing) {
        // Set before StopGame(), because the saving that follows skips the half second when it no
        // longer finds Init.
        postProcessVideoState_ = PostProcessVideoState::AfterWait;
        StopGame(false);
    } else if (postProcessVideoState_ == PostProcessVideoState::Waiting) {
        // Starts a second run of the saving. The first one wakes later, finds AfterWait and
        // returns.
        postProcessVideoState_ = PostProcessVideoState::AfterWait;
        SaveAndConclude();
    }
}

void CameraGameCore::StopTimer() {
    const Ref<SceneObject> object = World::Current().scenes.root().FindTagged("Timer");
    // A scene without a timer is fine; then nothing happens.
    if (const Ref<TimeController> timer = object ? object->Find<TimeController>() : Ref<TimeController>())
        timer->state = TimeController::TimeState::Ended;
}

Task<void> CameraGameCore::PostProcessVideoAndEndGame(CancellationToken) {
    // Taken before the first wait, so that the program cannot close during the half second or the
    // saving.
    Lifetime saving = World::Current().application.DelayQuit();
    if (postProcessVideoState_ == PostProcessVideoState::Init) {
        postProcessVideoState_ = PostProcessVideoState::Waiting;
        co_await Delay(secondsUntilVideoEnds);
        if (postProcessVideoState_ != PostProcessVideoState::Waiting)
            co_return; // a pause has finished the game
        postProcessVideoState_ = PostProcessVideoState::AfterWait;
    }
    // Without a session there is nothing to save, but the game still has to conclude.
    if (session)
        co_await SaveVideoAndThumbnail();
    saving.End();
    HandleSaved();
    co_await NextFrame();
    Conclude();
}

SceneRecorder::Quality CameraGameCore::recordingQuality() const {
    return recordingManager ? recordingManager->recordingQuality : SceneRecorder::Quality::p720;
}

Task<void> CameraGameCore::SaveVideoAndThumbnail() {
    constexpr auto folder = SessionFiles::Location::Temp;
    // The files are written all the same, for the summary; the note lets them be deleted later.
    if (!session->hasVideo)
        UnkeptSessions::Current().Add(session->localId);
    if (recordingManager) {
        // The video is finished under the session's localId before the recorder is let go.
        co_await recordingManager->StopRecordingIfNeeded(session->localId, folder, false);
        recordingManager->UnsetSceneRecorder();
    }
    // The summary shows it at once.
    const std::filesystem::path thumbnail =
        SessionFiles::GetLocalSessionVideoThumbnailPath(session->localId, recordingQuality(), folder);
    RequestThumbnail(thumbnail.string());
    // The request may only have begun the saving. Without this wait the game could conclude before
    // the picture is there.
    if (thumbnailCapturer->IsSaving())
        co_await Until([this] { return !thumbnailCapturer->IsSaving(); });
}
