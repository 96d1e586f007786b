/*
 * Moves the player's records between memory and the saved games, as one JSON value under a single
 * key. Loading notes whether the stored value could be read, and Store, which both saving and
 * clearing go through, acts on that note before it writes.
 */
#include "games/rhythm/records/PlayerDataManager.h"

#include "engine/core/Log.h"
#include "engine/storage/Json.h"
#include "engine/storage/SaveGames.h"

#include <fmt/format.h>
#include <optional>
#include <string_view>

namespace Rhythm {

static constexpr std::string_view saveKey = "playerData";

void PlayerDataManager::LoadPlayerData() {
    Log(LogLevel::Line, "Load all player data.");
    try {
        // With nothing stored, or when Read throws, the assignment is not reached and the records
        // in memory stay as they were.
        if (const std::optional<Json> stored = Saved().Find<Json>(saveKey))
            allPlayerData = AllPlayerData::Read(*stored);
        isStoredDataUnreadable_ = false;
    } catch (const std::exception& error) {
        Log(LogLevel::Error, fmt::format("The player data cannot be read: {}", error.what()));
        isStoredDataUnreadable_ = true;
    }
}

void PlayerDataManager::SavePlayerData() {
    Log(LogLevel::Line, "Save all player data.");
    Store(allPlayerData);
}

void PlayerDataManager::ClearAllPlayerData() {
    Log(LogLevel::Line, "Clear all player data.");
    Store({});
}

void PlayerDataManager::Store(const AllPlayerData& data) {
    if (isStoredDataUnreadable_)
        Saved().SetAside(saveKey);
    // Cleared here because the next line stores readable data, which a later save must not set
    // aside.
    isStoredDataUnreadable_ = false;
    Saved().Set(saveKey, data.Write());
}

} // namespace Rhythm
