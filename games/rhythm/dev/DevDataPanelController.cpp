/*
 * Runs record operations from four buttons and prints to the panel's own label. Loading, clearing
 * and saving go through the PlayerDataManager singleton, while printing reads the records it holds
 * in memory and does not load them first. Log here is the member that appends to debugText, hiding
 * the engine's function of that name.
 */
#include "games/rhythm/dev/DevDataPanelController.h"

#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/records/AllPlayerData.h"
#include "games/rhythm/records/PlayerDataManager.h"

#include <fmt/format.h>

namespace Rhythm {

static constexpr int dumpScore = 12345;

void DevDataPanelController::OnCreated() {
    loadButton->clicked.Subscribe(*this, [] { PlayerDataManager::Instance()->LoadPlayerData(); });
    clearButton->clicked.Subscribe(*this, [] { PlayerDataManager::Instance()->ClearAllPlayerData(); });
    printAllButton->clicked.Subscribe(*this, [this] { LogAllPlayerData(); });
    saveDumpButton->clicked.Subscribe(*this, [this] { SaveDump(); });
}

void DevDataPanelController::LogAllPlayerData() {
    Log("All Player Data:");
    for (const auto& [musicId, song] : PlayerDataManager::Instance()->allPlayerData.songRecordByMusicInfoId) {
        Log("music id:" + musicId);
        for (std::size_t i = 0; i < song.playRecords.size(); ++i) {
            const PlayRecord& record = song.playRecords[i];
            Log(fmt::format("item[{}] d:{} m:{} score:{}", i, NameOf(record.difficulty),
                NameOf(record.gameModeType), record.bestGameStats.score));
        }
    }
    Log("== End ==");
}

void DevDataPanelController::SaveDump() {
    PlayerDataManager& manager = *PlayerDataManager::Instance();
    manager.LoadPlayerData();
    // Assigning the whole list leaves exactly one record under the key "dump", so repeated dumps
    // do not pile up.
    manager.allPlayerData.GetOrCreateSongRecord("dump").playRecords = {{.gameModeType = GameModeType::Slash,
        .difficulty = BeatmapDifficulty::Hard,
        .bestGameStats = {.score = dumpScore}}};
    manager.SavePlayerData();
    Log("Saved dump.");
}

} // namespace Rhythm
