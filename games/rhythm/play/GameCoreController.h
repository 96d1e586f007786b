#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/audio/GameTimeController.h"
#include "games/rhythm/audio/MusicController.h"
#include "games/rhythm/beat/AudioBeatDetector.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/play/EndGameInfo.h"
#include "games/rhythm/play/GameControlsManager.h"
#include "games/rhythm/play/GameUIController.h"
#include "games/rhythm/records/AllPlayerData.h"
#include "games/rhythm/spawning/TargetSpawnerController.h"
#include "games/rhythm/stats/GameStatsController.h"

#include <optional>
#include <string>

namespace Rhythm {

// Runs a play: starts clock, notes and music, and tells how it ended. It keeps no account of ends, so one
// play may end twice; the coordinator takes the first.
class GameCoreController : public Component {
public:
    // Set by the scene
    Ref<SceneObject> gameRoot; // these two go when the song is over
    Ref<SceneObject> detectionRoot;
    GameModeInfoPtr gameModeInfo;
    Ref<GameTimeController> gameTimeController;
    Ref<MusicController> musicController;
    Ref<GameStatsController> gameStatsController;
    Ref<GameControlsManager> gameControlsManager;
    // These may be missing.
    Ref<TargetSpawnerController> targetSpawnerController;
    Ref<GameUIController> gameUIController;
    Ref<AudioBeatDetector> audioBeatDetector;

    Event<> GameStarted;
    Event<EndGameInfo> GameEnded;
    Event<> GameReset;

    void SetMusicInfo(MusicInfoPtr musicInfo);
    void SetBeatmapInfoId(std::optional<std::string> id) { beatmapInfoId_ = std::move(id); }
    void SetStartTime(double startTime) { gameTimeController->musicStartPlayOffsetInSeconds = startTime; }

    Task<void> StartPlaying(float delay);
    void EndGame(EndGameReason endGameReason, bool destroyObjects);
    void EndGameWithWholeSongFinish();
    void QuickEndGameForDebugging() { EndGame(EndGameReason::WholeSongFinish, true); }
    void ResetGame();

protected:
    void OnCreated() override;
    void OnStart() override { gameStatsController->ResetStats(); }

private:
    void HandleMusicInfoSet();
    void SaveBestPlayRecord();
    void SetScoreComputingContext();
    void HandleExit();

    MusicInfoPtr musicInfo_;
    std::optional<std::string> beatmapInfoId_;
    std::optional<PlayRecord> bestPlayRecordBeforeGame_;
};

} // namespace Rhythm
