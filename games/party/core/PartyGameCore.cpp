/*
 * Drives a minigame from the first camera frame to the end of its last sound, with one state
 * property as the switch. Other methods only set the state; HandleState answers each change by
 * starting, ending or finishing the game. The session made at the start is closed at the end, then
 * saved, and its thumbnail goes to the collage before the state becomes Ended. Since the state
 * only moves forward, late or repeated calls change nothing.
 */
#include "games/party/core/PartyGameCore.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "foundation/analytics/MetricsTracker.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/session/SessionController.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "games/party/analytics/PartyMinigameAnalyticsTracker.h"
#include "games/party/core/JambooPartyGameSessionController.h"
#include "games/party/core/PartyServices.h"
#include "media/capture/SceneCapturer.h"
#include "media/capture/ThumbnailCapturer.h"
#include "media/collage/CollageDefinition.h"
#include "media/collage/FirstToFivePartyCollage.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/frames/FrameInformation.h"
#include "pose/tracking/HoldOnToPlayers.h"

namespace Bomblin {

constexpr float landscape = 16.0f / 9;
constexpr auto thumbnailSize = SceneCapturer::Size::p720;

// Games that are not listed get 0, so the one at -1 ranks below them.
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
    CameraGameCore::OnCreated();
    AddPartyServices(object());
    // A new subscriber is told the present state at once; Initializing matches no case of
    // HandleState, so nothing starts here.
    state_.Subscribe(*this, [this](GameState newState) { HandleState(newState); }); // before any rule
}

void PartyGameCore::OnStart() {
    CameraGameCore::OnStart();
    camera->leastAspect = landscape;
    SetAspect(landscape);
    StartDetection();
}

void PartyGameCore::HandleCameraFrame(const FrameInformation& frame) {
    CameraGameCore::HandleCameraFrame(frame);
    // The first frame ends the wait for the camera. Later frames find another state and leave it
    // alone.
    if (state_.value() == GameState::Initializing)
        state_.Set(GameState::Setup);
}

// ---- The course of a game ----------------------------------------------------------------------------

void PartyGameCore::OnInitialSetupDone() {
    // Put off, so that the state does not change inside the caller. It is checked when the call
    // runs: a game that has ended by then is not started again.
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
    // Before EnterEnding, because EndGame reads it for the session and for the analytics.
    isEndedByStopButton = isTriggeredByStopButton;
    EnterEnding();
}

void PartyGameCore::EnterEnding() {
    if (IsPlaying())
        state_.Set(GameState::Ending);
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
    // A stop asked for before the game began must not mark this round as stopped.
    isEndedByStopButton = false;
    HoldOnToPlayers(*detectionManager, true);
    metricsTracker->StartTracking();
    activity->SetupThumbnailCaptureTiming();

    const Ref<PartyMinigameAnalyticsTracker> tracker = PartyMinigameAnalyticsTracker::Instance();
    tracker->TrackBeginMinigame(activity->id);
    // Tied to tracking_, so that EndGame can end the counting of poses while the core lives on.
    didCapturePose.Subscribe(
        tracking_, [tracker](const PoseDetection& detection) { tracker->HandlePoseDetected(detection); });

    // Made before the recording starts. EndGame and HandleSaved rely on it later.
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

    StopTimer();
    // Before the end is reported, so that no pose is counted after it.
    tracking_.End();
    // The scores come from the controllers and not from the session, which may have failed to take
    // them.
    PartyMinigameAnalyticsTracker::Instance()->TrackEndMinigame(
        isEndedByStopButton, scores()[0], scores()[1]);
    SaveAndConclude();
}

std::array<int, playerCount> PartyGameCore::scores() const {
    const auto* battle = dynamic_cast<const JambooPartyGameSessionController*>(&*sessionController);
    // Starts with zeros, so a missing controller or another kind of session controller leaves 0
    // instead of failing.
    std::array<int, playerCount> values {};
    for (const int playerIndex : bothPlayers)
        if (battle && battle->GetScoreController(playerIndex))
            values[playerIndex] = battle->GetScoreController(playerIndex)->score();
    return values;
}

void PartyGameCore::RequestThumbnail(const std::string& path) {
    thumbnailCapturer->doThumbnailSaveDefaultToRawThumbnail.Publish(path, thumbnailSize);
}

void PartyGameCore::HandleSaved() {
    FirstToFivePartyCollage::AddImage(
        CollageComponentType::SessionThumbnail, session->localId, GetSaliencyScoreForGame(session->gameId));
}

void PartyGameCore::Conclude() {
    const std::shared_ptr<AudioClip> endSound = bestOfNMetagameConfig.endMinigameSound;
    audioSourceManager->soundEffect->PlayOnce(endSound);
    // The clip's length sets the wait, so the summary does not cut into the sound. A clip has to
    // be set, as its length is read here.
    CallAfter(float(endSound->length()), [this] { state_.Set(GameState::Ended); });
}

// Detection goes on through Ending and stops only here, after the sound.
void PartyGameCore::FinishGame() {
    metricsTracker->StopTracking();
    StopDetection();
}

} // namespace Bomblin
