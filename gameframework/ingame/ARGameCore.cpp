/*
 * Leads a game through its states and starts or stops what depends on them. Reset sets
 * Initializing and starts detection; the first camera frame then creates the session and sets
 * Setup; OnInitialSetupDone leads to Playing, where StartGame runs; StopGame sets Ending, where
 * EndGame closes the session, saves and reports; at Ended, FinishGame stops metrics and detection.
 * These steps hang on subscriptions to `state` made in OnStart, so fields that they read must be
 * set before the state is.
 */
#include "gameframework/ingame/ARGameCore.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"
#include "engine/core/ProcessValue.h"
#include "engine/core/Rounding.h"
#include "engine/render/Camera.h"
#include "foundation/Logger.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/analytics/MetricsTracker.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/session/SessionController.h"
#include "foundation/startup/AppStateManager.h"
#include "media/capture/ThumbnailCapturer.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/FrameInformation.h"
#include "pose/tracking/HoldOnToPlayers.h"
#include "progression/BaseActivityPointsCalculator.h"

constexpr int statisticsInterval = 10; // seconds

static ProcessValue<std::string> debugVideoPath;

void ARGameCore::SetDebugVideoPath(const std::string& url) { *debugVideoPath = url; }

void ARGameCore::OnCreated() {
    CameraGameCore::OnCreated();
    if (!debugVideoPath->empty())
        UseDebugVideo();
    for (const Ref<SceneObject>& shown : enableDuringPlay)
        shown->SetActive(false);
}

void ARGameCore::UseDebugVideo() {
    // Taking the path also clears it, so it serves one core only; it must be set before that core
    // is created.
    const std::string url = std::exchange(*debugVideoPath, "");
    detectionManager->SetProviderType(CvDetectionManager::FrameProviderType::VideoUrl);
    onSetDebugVideoPath.Raise(url);
    Log(LogLevel::Line, "URL " + url + " set!");
}

void ARGameCore::OnStart() {
    CameraGameCore::OnStart();
    // Only the turns into and out of Playing count: Ending to Ended stays false and does nothing
    // here.
    Values(state)
        .Map([](GameState value) { return value == GameState::Playing; })
        .Changes()
        .Subscribe(*this, [this](bool isPlaying) {
            ShowPlayTimeObjects(isPlaying);
            HoldOnToPlayers(*detectionManager, isPlaying);
            if (const Ref<AppStateManager>& app = AppStateManager::Instance())
                isPlaying ? app->SetActiveGame(activity) : app->UnsetActiveGame();
        });
    state.Subscribe(*this, [this](GameState newState) { HandleState(newState); });
    // Rules subscribe as they start. So they hear of the end first, and may still fill in the session.
    CallAfter(0, [this] {
        state.Subscribe(*this, [this](GameState newState) {
            if (newState == GameState::Ending
                && !std::exchange(wasEnded_, true)) // several rules may end a game
                EndGame();
        });
    });
    SetupForLandscapeOrPortrait(enforceCameraToHdAspectRatio);
    // Comes after the subscriptions above, since it sets the first state.
    Reset();
}

// The end undoes the start in exactly reverse order. With A, B to disable and C, D to enable, play
// turns off A, B and turns on C, D; its end turns off D, C and turns on B, A.
void ARGameCore::ShowPlayTimeObjects(bool isPlaying) {
    const auto setActive = [](const auto& objects, bool isActive) {
        for (const Ref<SceneObject>& object : objects)
            object->SetActive(isActive);
    };
    if (isPlaying) {
        setActive(disableDuringPlay, false);
        setActive(enableDuringPlay, true);
    } else {
        setActive(std::views::reverse(enableDuringPlay), false);
        setActive(std::views::reverse(disableDuringPlay), true);
    }
}

void ARGameCore::SetupForLandscapeOrPortrait(bool shouldEnforceCameraToHdAspectRatio) {
    const bool isPortrait = forcePortraitMode || activity->orientation == GameOrientation::Portrait;
    const float aspect = isPortrait ? 9.0f / 16 : 16.0f / 9;
    // SetAspect applies in either case; the camera's own limit is set on request only, to 0.5625
    // for portrait or about 1.78 for landscape.
    if (shouldEnforceCameraToHdAspectRatio)
        camera->leastAspect = aspect;
    SetAspect(aspect);
}

// ---- The course of a game --------------------------------------------------------------------------

void ARGameCore::Reset() {
    ForgetLastGame();
    // Lets EndGame run again, once, at the next Ending.
    wasEnded_ = false;
    // Not waited for: the game goes on, and the score may come later or not at all.
    Forget(FetchHighScore());
    // Must precede StartDetection, since HandleCameraFrame moves on to Setup from this state only.
    state.Set(GameState::Initializing);
    StartDetection();
}

void ARGameCore::HandleCameraFrame(const FrameInformation& frame) {
    CameraGameCore::HandleCameraFrame(frame);
    if (state.value() != GameState::Initializing)
        return;
    // Done before Setup is set, so that its subscribers find the session.
    if (sessionController)
        session = sessionController->CreateSession(*activity);
    state.Set(GameState::Setup);
}

void ARGameCore::OnInitialSetupDone() {
    // This may be called from a subscriber to Setup, as StartAtOnce does. Putting Playing off lets
    // the others hear of Setup first.
    CallAfter(0, [this] { state.Set(GameState::Playing); });
}

void ARGameCore::StopGame(bool isTriggeredByStopButton) {
    if (state.value() != GameState::Playing)
        return Log(LogLevel::Error, "Unexpected calling StopGame() while game has not started");
    // Set first, since EndGame, which the next line sets off, reads it.
    isEndedByStopButton_ = isTriggeredByStopButton;
    state.Set(GameState::Ending);
}

void ARGameCore::HandleState(GameState newState) {
    if (newState == GameState::Playing)
        StartGame();
    else if (newState == GameState::Ended)
        FinishGame();
}

void ARGameCore::StartGame() {
    gameDidStartHandler.Raise();
    isEndedByStopButton_ = false;
    gameStartTime_ = Now().realSeconds();
    if (enableTracking)
        Analytics::StartRecordingGame(*activity);
    metricsTracker->StartTracking();
    Forget(TrackFirstStatistics(play()));
    Forget(TrackStatisticsWhilePlaying(play()));
    Forget(SetupThumbnailCapture(play()));
    if (recordingManager)
        recordingManager->StartRecordingIfNeeded();
    if (activityPointsCalculator && Utils::isModEnabled())
        activityPointsCalculator->StartRunning();
}

void ARGameCore::EndGame() {
    if (session && sessionController) // whose failure must not keep the player here
        RunGuarded([&] { sessionController->EndSession(session, !isEndedByStopButton_, isRestart); });
    StopTimer();
    SaveAndConclude();
    gameEndingHandler.Raise();
    if (enableTracking) {
        // Real seconds since StartGame; halves go to the even number, so 62.5 gives 62 and 63.5
        // gives 64.
        const int duration = RoundHalfToEven(Now().realSeconds() - gameStartTime_);
        Analytics::EndRecordingGame(*activity, session.get(), !isEndedByStopButton_, duration, isRestart);
        TrackStatistics("end_of_game");
    }
    if (activityPointsCalculator && Utils::isModEnabled())
        activityPointsCalculator->StopRunning();
}

void ARGameCore::RequestThumbnail(const std::string& path) {
    thumbnailCapturer->doThumbnailSave.Publish(path);
}

void ARGameCore::FinishGame() {
    gameDidEndHandler.Raise();
    metricsTracker->StopTracking();
    StopDetection();
}

// ---- What is reported, and known of earlier games --------------------------------------------------

Task<void> ARGameCore::SetupThumbnailCapture(CancellationToken play) {
    // Subscribed before the timing is set up, so that no early capture is missed.
    activity->doThumbnailCapture.Subscribe(play, [this] { thumbnailCapturer->doThumbnailCapture.Publish(); });
    co_await NextFrame(); // by then the rules have made their score and health
    activity->SetupThumbnailCaptureTiming();
}

Task<void> ARGameCore::TrackFirstStatistics(CancellationToken) {
    co_await Delay(2);
    if (state.value() == GameState::Playing)
        TrackStatistics("2s");
}

Task<void> ARGameCore::TrackStatisticsWhilePlaying(CancellationToken) {
    // The label counts rounds and does not measure time. A game that ends after 25 seconds reports
    // 10s and 20s, and the loop leaves at its next waking, near 30.
    for (int seconds = statisticsInterval;; seconds += statisticsInterval) {
        co_await Delay(statisticsInterval);
        if (state.value() != GameState::Playing)
            co_return;
        TrackStatistics(std::to_string(seconds) + "s");
    }
}

void ARGameCore::TrackStatistics(const std::string& timestamp) {
    // Without a session there is no localId to report under, so nothing is sent.
    if (enableTracking && session)
        Analytics::TrackGamePlayStats(*activity, *metricsTracker, timestamp, session->localId);
}

Task<void> ARGameCore::FetchHighScore() try {
    const std::string gameId(GameIdMethods::StringValue(activity->id));
    const auto answer =
        co_await First(ParseGraphQLManager::instance().GetUserBestScoreAndSessionsCount(gameId));
    // Without data this is an empty list of the same type, so one check below covers both cases.
    const auto best = answer.data ? answer.data->best.nodes() : decltype(answer.data->best.nodes())();
    if (best.empty() || !best.front().score || !activity->showBestRecord)
        co_return;
    // Stored before it is announced, so that subscribers can read the field.
    highScore = float(*best.front().score);
    didFetchHighScore.Set(highScore);
} catch (const std::exception& error) { // offline, for example: then there is no record to break
    Logger::Log("The best score is unknown: " + std::string(error.what()));
}
