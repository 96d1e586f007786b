/*
 * Turns the end of a play into a record and saves the player's data.
 */
#include "games/rhythm/play/GameDataManager.h"

#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/play/EndGameInfo.h"
#include "games/rhythm/records/PlayerDataManager.h"

namespace Rhythm {

void GameDataManager::HandleEndGameInfo(const EndGameInfo& info) const {
    const BeatmapInfo* beatmap = info.musicInfo->BeatmapInfoById(info.beatmapInfoId);
    // Without a known beatmap there is no difficulty to file the record under.
    if (!beatmap)
        return;
    PlayerDataManager& manager = *PlayerDataManager::Instance();
    manager.allPlayerData.UpdateRecordIfNeeded(info.musicInfo->id,
        {.gameModeType = info.gameModeInfo->type,
            .difficulty = beatmap->beatmapDifficulty,
            .musicInfoId = info.musicInfo->id,
            .beatmapInfoId = beatmap->id,
            .bestGameStats = info.stats});
    // Saves even when the old record stood, since UpdateRecordIfNeeded doesn't tell whether it
    // changed anything.
    manager.SavePlayerData();
}

} // namespace Rhythm
