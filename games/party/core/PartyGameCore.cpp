#include "games/party/core/PartyGameCore.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/analytics/MetricsTracker.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/scenetools/ScreenDimmingDisabler.h"
#include "foundation/session/Session.h"
#include "foundation/session/SessionController.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/ingame/ShowCameraFrame.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/party/analytics/PartyMinigameAnalyticsTracker.h"
#include "games/party/core/JambooPartyGameSessionController.h"
#include "media/capture/SceneCapturer.h"
#include "media/capture/ThumbnailCapturer.h"
#include "media/collage/CollageDefinition.h"
#include "media/collage/FirstToFivePartyCollage.h"
#include "media/files/PartyFileManager.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/frames/FrameInformation.h"
#include "pose/tracking/HoldOnToPlayers.h"

namespace Bomblin {

constexpr float secondsUntilVideoEnds = 0.5f; // so that it shows the last hit
constexpr float landscape = 16.0f / 9;
constexpr auto thumbnailSize = SceneCapturer::Size::p720;

int PartyGameCore::GetSaliencyScoreForGame(GameId gameId) {
    switch (gameId) {
    case GameId::CopyCat:
        return 10;
    case GameId::TwoPlayerEggDrop:
    case GameId::IceBreaker:
    case GameId::TwoPlayerShakeItOff:
        return 9;
    case GameId::NailedIt:
        return 8;
    case GameId::ChopperRace:
        return 7;
    case GameId::SlapFish:
        return -1;
    default:
        return 0;
    }
}

void PartyGameCore::OnCreated() {
    object().Add<ScreenDimmingDisabler>();
    detectionManager->detectPose = GameDataStore::instance().enableCvDetection;
    state_.Subscribe(*this, [this](GameState newState) { HandleState(newState); }); // before any rule
}

void PartyGameCore::OnStart() {
    World::Current().application.pauseChanged.Subscribe(*this, [this](bool isPaused) {
        if (isPaused && !Utils::isEditor())
            HandlePause();
    });

    camera->leastAspect = landscape;
    UIRectangle& input = videoInputCanvas->rectangle();
    input.SetSize(Axis::Horizontal, input.size().y * landscape);

    detectionManager->captureCameraFrame.Subscribe(
        detection_, [this](const FrameInformation& frame) { HandleCameraFrame(frame); });
    detectionManager->capturePoseDetection.Subscribe(
        detection_, [this](const PoseDetection& detection) { didCapturePose.Raise(detection); });
    detectionManager->object().SetActive(true);
}

void PartyGameCore::HandleCameraFrame(const FrameInformation& frame) {
    if (videoBackground)
        ShowCameraFrame(frame, *videoBackground, *videoFrameTransform);
    if (state_.value() == GameState::Initializing)
        state_.Set(GameState::Setup);
}

// ---- The course of a game ----------------------------------------------------------------------------

void PartyGameCore::OnInitialSetupDone() {
    CallAfter(0, [this] {
        if (state_.value() < GameState::Playing)
            state_.Set(GameState::Playing);
    });
}

void PartyGameCore::StopGame(bool isTriggeredByStopButton) {
    if (!IsPlaying()) {
        Log(LogLevel::Error, "Unexpected calling StopGame() while game has not started");
        return;
    }
    isEndedByStopButton = isTriggeredByStopButton;
    EnterEnding();
}

void PartyGameCore::EnterEnding() {
    if (IsPlaying())
        state_.Set(GameState::Ending);
}

// In the background there are no pictures to wait for.
void PartyGameCore::HandlePause() {
    if (IsPlaying()) {
        postProcessVideoState_ = PostProcessVideoState::AfterWait;
        StopGame(false);
    } else if (postProcessVideoState_ == PostProcessVideoState::Waiting) {
        postProcessVideoState_ = PostProcessVideoState::AfterWait;
        Forget(PostProcessVideoAndEndGame());
    }
}

void PartyGameCore::HandleState(GameState newState) {
    if (newState == GameState::Playing)
        StartGame();
    else if (newState == GameState::Ending)
        EndGame();
    else if (newState == GameState::Ended)
        FinishGame();
}

void PartyGameCore::StartGame() {
    isEndedByStopButton = false;
    HoldOnToPlayers(*detectionManager, true);
    metricsTracker->StartTracking();
    activity->SetupThumbnailCaptureTiming();

    const Ref<PartyMinigameAnalyticsTracker> tracker = PartyMinigameAnalyticsTracker::Instance();
    tracker->TrackBeginMinigame(activity->id);
    didCapturePose.Subscribe(
        tracking_, [tracker](const PoseDetection& detection) { tracker->HandlePoseDetected(detection); });

    session = sessionController->CreateSession(*activity);
    if (recordingManager)
        recordingManager->StartRecordingIfNeeded();
    if (useActivityDefaultThumbnailTiming)
        activity->doThumbnailCapture.Subscribe(
            *this, [this] { thumbnailCapturer->doRawThumbnailCaptureWithSize.Publish(thumbnailSize); });
}

void PartyGameCore::EndGame() {
    // A session that cannot be saved must not keep the players here.
    RunGuarded([this] { sessionController->EndSession(session, !isEndedByStopButton, false); });

    const Ref<SceneObject> clock = World::Current().scenes.root().FindTagged("Timer");
    if (const Ref<TimeController> timer = clock ? clock->Find<TimeController>() : Ref<TimeController>())
        timer->state = TimeController::TimeState::Ended;

    tracking_.End();
    PartyMinigameAnalyticsTracker::Instance()->TrackEndMinigame(
        isEndedByStopButton, scores()[0], scores()[1]);
    Forget(PostProcessVideoAndEndGame());
}

std::array<int, playerCount> PartyGameCore::scores() const {
    const auto* battle = dynamic_cast<const JambooPartyGameSessionController*>(&*sessionController);
    std::array<int, playerCount> values {};
    for (const int playerIndex : bothPlayers)
        if (battle && battle->GetScoreController(playerIndex))
            values[playerIndex] = battle->GetScoreController(playerIndex)->score();
    return values;
}

Task<void> PartyGameCore::PostProcessVideoAndEndGame() {
    Lifetime saving = World::Current().application.DelayQuit();
    if (postProcessVideoState_ == PostProcessVideoState::Init) {
        postProcessVideoState_ = PostProcessVideoState::Waiting;
        co_await Delay(secondsUntilVideoEnds);
        if (postProcessVideoState_ != PostProcessVideoState::Waiting)
            co_return; // a pause has finished the game
        postProcessVideoState_ = PostProcessVideoState::AfterWait;
    }

    co_await SaveVideoAndThumbnail();
    saving.End();
    FirstToFivePartyCollage::AddImage(
        CollageComponentType::SessionThumbnail, session->localId, GetSaliencyScoreForGame(session->gameId));
    co_await NextFrame();

    const std::shared_ptr<AudioClip> endSound = bestOfNMetagameConfig.endMinigameSound;
    audioSourceManager->soundEffect->PlayOnce(endSound);
    co_await Delay(float(endSound->length()));
    state_.Set(GameState::Ended);
}

Task<void> PartyGameCore::SaveVideoAndThumbnail() {
    constexpr auto folder = PartyFileManager::Location::Temp;
    if (recordingManager)
        co_await recordingManager->StopRecordingIfNeeded(session->localId, folder, false);

    if (!GameDataStore::instance().enableThumbnailCapturer)
        co_return;
    const std::filesystem::path path =
        PartyFileManager::GetLocalSessionVideoThumbnailPath(session->localId, recordingQuality(), folder);
    co_await Outcome(
        thumbnailCapturer->SaveThumbnailToLocalPathDefaultingToRawCapture(path.string(), thumbnailSize));
}

SceneRecorder::Quality PartyGameCore::recordingQuality() const {
    return recordingManager ? recordingManager->recordingQuality : SceneRecorder::Quality::p720;
}

void PartyGameCore::FinishGame() {
    metricsTracker->StopTracking();
    detection_.End();
    detectionManager->object().SetActive(false);
}

} // namespace Bomblin
