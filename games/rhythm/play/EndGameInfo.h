/*
 * Carries how a play ended from the core controller to the coordinator, and on to the summary and
 * the records.
 */
#pragma once

#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/records/AllPlayerData.h"
#include "games/rhythm/records/GameStats.h"

#include <optional>
#include <string>

namespace Rhythm {

enum class EndGameReason { WholeSongFinish, Leave, Retry };

struct EndGameInfo {
    EndGameReason endGameReason = EndGameReason::WholeSongFinish;
    MusicInfoPtr musicInfo;
    std::optional<std::string> beatmapInfoId;
    GameModeInfoPtr gameModeInfo;
    GameStats stats;
    // Taken as the play starts, so saving this play's result can't change it.
    std::optional<PlayRecord> bestPlayRecordBeforeGame;
    float durationSinceMusicStart = 0; // the play clock
};

} // namespace Rhythm
