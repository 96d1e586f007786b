/*
 * Starts a play in a fixed order (best record, delay, UI, clock, notes, music) and turns each way
 * of ending into a GameEnded event with the stats and the play time. The song must be set before
 * StartPlaying, which uses it unchecked. EndGame doesn't itself stop the music or reset the stats;
 * ResetGame does.
 */
#include "games/rhythm/play/GameCoreController.h"

#include "engine/async/Waits.h"
#include "games/rhythm/records/GameStats.h"
#include "games/rhythm/records/PlayerDataManager.h"

namespace Rhythm {

void GameCoreController::OnCreated() {
    musicController->AudioEnded.Subscribe(*this, [this] { EndGameWithWholeSongFinish(); });
    gameControlsManager->ExitButtonClicked.Subscribe(*this, [this] { HandleExit(); });
    gameControlsManager->RetryButtonClicked.Subscribe(
        *this, [this] { EndGame(EndGameReason::Retry, false); });
}

void GameCoreController::SetMusicInfo(MusicInfoPtr musicInfo) {
    musicInfo_ = std::move(musicInfo);
    HandleMusicInfoSet();
}

void GameCoreController::HandleMusicInfoSet() {
    musicController->SetMusicInfo(musicInfo_);
    if (audioBeatDetector)
        audioBeatDetector->SetMusicInfo(musicInfo_);
}

void GameCoreController::SaveBestPlayRecord() {
    AllPlayerData& data = PlayerDataManager::Instance()->allPlayerData;
    // Looked up before the play, so that the summary can compare with the record as it stood.
    // Without a beatmap id there is nothing to look up.
    bestPlayRecordBeforeGame_ =
        beatmapInfoId_ ? data.GetPlayRecord(musicInfo_->id, *beatmapInfoId_) : std::nullopt;
}

Task<void> GameCoreController::StartPlaying(float delay) {
    SaveBestPlayRecord();
    co_await Delay(delay);

    if (gameUIController)
        gameUIController->OnGameStart(musicInfo_->isTutorial);
    gameTimeController->Reset();
    if (targetSpawnerController) {
        targetSpawnerController->SetMusicInfoAndBeatmapId(*musicInfo_, beatmapInfoId_);
        targetSpawnerController->OnGameStart();
        // The total of notes is asked for only once the spawner has its song and has started.
        SetScoreComputingContext();
    }
    musicController->StartPlayingWhenReady();
    GameStarted.Raise();
}

void GameCoreController::SetScoreComputingContext() {
    gameStatsController->SetScoreComputingContext({.totalNotes = targetSpawnerController->GetTotalNotes()});
}

// Players who leave during the last bars have played the song.
void GameCoreController::HandleExit() {
    // With all notes received, an exit from a song still leads to the summary and the records; one
    // note earlier, the same click is a Leave and saves nothing.
    if (gameStatsController->AllNotesReceived())
        EndGameWithWholeSongFinish();
    else
        EndGame(EndGameReason::Leave, false);
}

void GameCoreController::EndGameWithWholeSongFinish() {
    // After a song the summary takes over and the play's objects can go; a tutorial has no summary
    // and keeps them until the scene changes.
    EndGame(EndGameReason::WholeSongFinish, !musicInfo_->isTutorial);
}

void GameCoreController::EndGame(EndGameReason endGameReason, bool destroyObjects) {
    // Collected before the roots are destroyed, as stats and clock could be lost with them.
    // Missing stats become default ones.
    const EndGameInfo info {.endGameReason = endGameReason,
        .musicInfo = musicInfo_,
        .beatmapInfoId = beatmapInfoId_,
        .gameModeInfo = gameModeInfo,
        .stats = gameStatsController->GetGameStats().value_or(GameStats()),
        .bestPlayRecordBeforeGame = bestPlayRecordBeforeGame_,
        .durationSinceMusicStart = float(gameTimeController->currentPlayTime)};
    if (destroyObjects)
        for (const Ref<SceneObject>& root : {detectionRoot, gameRoot})
            if (root)
                root->Destroy();
    // Raised after the destruction, so listeners should rely on info and not on objects under the
    // two roots.
    GameEnded.Raise(info);
}

// Ends without a GameEnded. Song and beatmap stay set, so StartPlaying can follow.
void GameCoreController::ResetGame() {
    musicController->Stop();
    if (targetSpawnerController)
        targetSpawnerController->OnGameEnd();
    gameStatsController->ResetStats();
    gameTimeController->Reset();
    GameReset.Raise();
}

} // namespace Rhythm
