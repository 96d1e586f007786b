/*
 * Runs the scene by reacting to events: OnCreated subscribes to the other controllers, and OnStart
 * fetches the chosen song and starts the chain. That goes from an optional instruction video to
 * the set-up, whose success starts the tutorial or the game. The end of a play leads to the
 * summary or straight out. Once a song is known, the ways out go through Leave, whose leaving_
 * flag holds back set-up, start and further ends while the scene changes.
 */
#include "games/rhythm/play/GameCoordinator.h"

#include "engine/async/Lifetime.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/analytics/AnalyticsManager.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/audio/MusicController.h"

#include <stdexcept>

namespace Rhythm {

// Seconds between a finished set-up and the start of the song.
static constexpr float startDelay = 0.5f;

static AnalyticsManager& Reports() { return *AnalyticsManager::Instance(); }

void GameCoordinator::OnCreated() {
    // A new play may end again; until then, HandleGameEnded drops repeats.
    gameCoreController->GameStarted.Subscribe(*this, [this] { hasEnded_ = false; });
    gameCoreController->GameEnded.Subscribe(
        *this, [this](const EndGameInfo& info) { HandleGameEnded(info); });
    gameSetupController->SetupSucceed.Subscribe(*this, [this] { StartRunningAfterSetup(); });
    if (instructionVideoController) {
        instructionVideoController->InstructionVideoWatched.Subscribe(*this, [this] {
            Reports().TrackStartWatchingInstructionVideo(*config_.musicInfo, config_.beatmapInfoId);
            Forget(DismissVideoAndStartSetup());
        });
        // A failed video leads on to the set-up as a watched one does, only without the report, so
        // it can't hold up the tutorial.
        instructionVideoController->InstructionVideoFailed.Subscribe(
            *this, [this] { Forget(DismissVideoAndStartSetup()); });
    }
    summaryPageController->RetryButtonPressed.Subscribe(*this, [this] {
        // Leave would ignore a second press by itself, but the press would still be reported.
        if (leaving_.IsSet())
            return;
        Reports().TrackClickSummaryPageRetryButton(*config_.musicInfo, config_.beatmapInfoId);
        ReloadGame();
    });
    summaryPageController->CloseButtonPressed.Subscribe(*this, [this] {
        if (leaving_.IsSet())
            return;
        Reports().TrackClickSummaryPageCloseButton(*config_.musicInfo, config_.beatmapInfoId);
        GoBackToMain();
    });
}

void GameCoordinator::OnStart() {
    config_ = SceneTransitionDataPasser::Instance()->musicMenuData.lastGameplayConfig;
    if (!config_.musicInfo) { // opened by its name alone: a song has to be chosen first
        Forget(zuConfig->sceneLoader->LoadSceneAsync(SceneNames::menu));
        return;
    }
    Configure();
    Forget(StartRunningBeforeSetup());
}

void GameCoordinator::Configure() {
    const SceneTransitionDataPasser& passer = *SceneTransitionDataPasser::Instance();
    gameCoreController->SetMusicInfo(config_.musicInfo);
    gameCoreController->SetBeatmapInfoId(config_.beatmapInfoId);
    // Without a preview config, a default one supplies the start time.
    gameCoreController->SetStartTime(passer.previewModeConfig.value_or(PreviewModeConfig()).startTime);
    // Copied now, since Leave overwrites lastType for the next scene.
    isRetry_ = passer.lastType == SceneTransitionType::GameRetry;
}

Task<void> GameCoordinator::StartRunningBeforeSetup() {
    // The video is loaded behind the cover, so that it is on show when the cover lifts. Its events
    // then start the set-up; without a video, the set-up starts here.
    const bool showsVideo = co_await TryToPresentVideo();
    co_await sceneTransitionController->HideCover(true);
    if (!showsVideo)
        StartSetup();
}

Task<bool> GameCoordinator::TryToPresentVideo() {
    const Ref<InstructionVideoController> video = instructionVideoController;
    if (!config_.musicInfo->isTutorial || !video || !video->object().IsActiveInScene())
        co_return false;
    try {
        co_await video->LoadInstructionVideo();
        video->PresentInstructionVideo();
        co_return true;
    } catch (const std::runtime_error&) {
        // A video that can't be loaded counts as none: false sends the caller on to the set-up.
        // Only runtime errors are taken this way; others pass through.
        LogError(std::current_exception());
        co_return false;
    }
}

Task<void> GameCoordinator::DismissVideoAndStartSetup() {
    co_await instructionVideoController->DismissInstructionVideo();
    StartSetup();
}

void GameCoordinator::StartSetup() {
    // A leave may have begun while the caller was waiting for the cover or the video.
    if (leaving_.IsSet())
        return;
    Reports().TrackStartSetup(*config_.musicInfo, config_.beatmapInfoId);
    Reports().TrackZUStartRecordingEvent();
    gameSetupController->StartRunning({.isTutorial = config_.musicInfo->isTutorial});
}

void GameCoordinator::StartRunningAfterSetup() {
    if (leaving_.IsSet())
        return;
    Reports().TrackFinishSetupSuccessfully(*config_.musicInfo, config_.beatmapInfoId);
    if (config_.musicInfo->isTutorial)
        StartTutorial();
    else
        StartGame();
}

void GameCoordinator::StartTutorial() {
    if (!gameTutorialController)
        return;
    gameTutorialController->SetMusicInfo(config_.musicInfo);
    gameTutorialController->TurnOn();
    gameTutorialController->StartPlaying();
}

void GameCoordinator::StartGame() { Forget(gameCoreController->StartPlaying(startDelay)); }

void GameCoordinator::HandleGameEnded(const EndGameInfo& info) {
    // Keeps a second end of the same play from being reported again or from presenting the summary
    // twice.
    if (hasEnded_ || leaving_.IsSet())
        return;
    hasEnded_ = true;
    Reports().TrackEndGamePlay(info, gameSetupController->GetGameSetupStatus());
    Reports().TrackZUEndRecordingEvent(info, isRetry_);

    switch (info.endGameReason) {
    case EndGameReason::Retry:
        Reports().TrackClickGamePlayRetryButton(*config_.musicInfo, config_.beatmapInfoId);
        return ReloadGame();
    case EndGameReason::Leave:
        return GoBackToMain();
    case EndGameReason::WholeSongFinish:
        // A finished tutorial has no summary, and so nothing of it is recorded either.
        return config_.musicInfo->isTutorial ? GoBackToMain() : ShowSummary(info);
    }
    throw std::out_of_range("endGameReason");
}

void GameCoordinator::ShowSummary(const EndGameInfo& info) {
    // The info holds the best record from before the play, so saving the new one afterwards
    // doesn't alter the high score on the page.
    summaryPageController->Present(info);
    if (gameDataManager)
        gameDataManager->HandleEndGameInfo(info);
}

void GameCoordinator::GoBackToMain() { Forget(Leave(SceneTransitionType::GameToMain)); }

void GameCoordinator::ReloadGame() { Forget(Leave(SceneTransitionType::GameRetry)); }

Task<void> GameCoordinator::Leave(SceneTransitionType type) {
    if (leaving_.IsSet())
        co_return;
    // Held until the coroutine ends, which keeps leaving_ set through the fade and the load, and
    // lets it clear after a failed load.
    const Lifetime running = leaving_.Set();
    const Ref<SceneTransitionDataPasser> passer = SceneTransitionDataPasser::Instance();
    // Has to be set before the load, because the next scene reads it in Configure.
    passer->lastType = type;
    const Ref<AudioSource> music = gameCoreController->musicController->source();
    // Remembered so that a failed load can bring the music back to this level.
    const float volume = music->volume();
    // Not awaited, so that the music fades while the cover closes.
    Forget(music->FadeTo(0, sceneTransitionController->exitAnimationDuration));
    co_await sceneTransitionController->ShowCover(true);
    try {
        if (type == SceneTransitionType::GameRetry)
            co_await zuConfig->sceneLoader->ReloadSceneAsync();
        else
            co_await zuConfig->sceneLoader->LoadSceneAsync(
                passer->previewModeConfig ? SceneNames::previewer : SceneNames::menu);
    } catch (const std::exception&) {
        LogError(std::current_exception());
        // With the summary open, hasEnded_ keeps its value, as the page's buttons don't depend on
        // it. Without the summary it is cleared, or HandleGameEnded would drop the next exit or
        // retry.
        hasEnded_ &= summaryPageController->GetPageRoot().IsActive(); // so that the buttons can try again
        Forget(music->FadeTo(volume, sceneTransitionController->enterAnimationDuration));
        Forget(sceneTransitionController->HideCover(true));
    }
}

} // namespace Rhythm
