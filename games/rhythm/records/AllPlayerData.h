/*
 * Keeps the player's best plays in memory and turns them into JSON and back. The records are
 * grouped first by song id, then held in a plain list for each song, where a mode with a
 * difficulty, or a beatmap id, finds one. Lookups give back a copy in an optional, so changing the
 * result changes nothing here; new plays go in through UpdateRecordIfNeeded.
 */
#pragma once

#include "engine/storage/Json.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/records/GameStats.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Rhythm {

// The best play of one song, game mode and difficulty.
struct PlayRecord {
    GameModeType gameModeType = GameModeType::Slash;
    BeatmapDifficulty difficulty = BeatmapDifficulty::Easy;
    std::string musicInfoId;
    std::string beatmapInfoId;
    GameStats bestGameStats;

    bool operator==(const PlayRecord&) const = default;
};

struct SongRecord {
    std::vector<PlayRecord> playRecords;

    std::optional<PlayRecord> GetRecord(GameModeType gameModeType, BeatmapDifficulty difficulty) const;
    std::optional<PlayRecord> GetRecord(std::string_view beatmapInfoId) const;
    void UpdateRecordIfNeeded(const PlayRecord& record); // only a higher score replaces one
};

struct AllPlayerData {
    std::map<std::string, SongRecord> songRecordByMusicInfoId;

    // An unknown id gets an empty SongRecord on the spot, so merely asking adds an entry to the
    // map. The reference stays valid when other songs are added, since a std::map does not move
    // its elements.
    SongRecord& GetOrCreateSongRecord(const std::string& musicInfoId) {
        return songRecordByMusicInfoId[musicInfoId];
    }
    std::optional<PlayRecord> GetPlayRecord(
        const std::string& musicInfoId, GameModeType gameModeType, BeatmapDifficulty difficulty);
    std::optional<PlayRecord> GetPlayRecord(const std::string& musicInfoId, std::string_view beatmapInfoId);
    void UpdateRecordIfNeeded(const std::string& musicInfoId, const PlayRecord& record);

    Json Write() const;
    static AllPlayerData Read(const Json& json); // throws JsonError
};

} // namespace Rhythm
