/*
 * Keeps the best play of a song for each mode and difficulty, and turns all songs into JSON and
 * back. Lookups go through GetOrCreateSongRecord, so even asking about an unknown song adds an
 * empty record for it. Read rebuilds what Write stored, and throws a JsonError when the songs
 * aren't an object or an enumeration has an unknown value.
 */
#include "games/rhythm/records/AllPlayerData.h"

#include "engine/core/Fields.h"
#include "engine/core/Names.h"
#include "engine/storage/JsonRecord.h"

namespace Rhythm {

std::optional<PlayRecord> SongRecord::GetRecord(
    GameModeType gameModeType, BeatmapDifficulty difficulty) const {
    for (const PlayRecord& record : playRecords)
        if (record.gameModeType == gameModeType && record.difficulty == difficulty)
            return record;
    return {};
}

std::optional<PlayRecord> SongRecord::GetRecord(std::string_view beatmapInfoId) const {
    // Records are kept apart by mode and difficulty, not by this id; if two shared it, the one
    // stored first would be returned.
    for (const PlayRecord& record : playRecords)
        if (record.beatmapInfoId == beatmapInfoId)
            return record;
    return {};
}

void SongRecord::UpdateRecordIfNeeded(const PlayRecord& record) {
    if (const std::optional<PlayRecord> best = GetRecord(record.gameModeType, record.difficulty)) {
        // A tie keeps the older record: against a best of 500, another 500 changes nothing and 501
        // replaces it.
        if (best->bestGameStats.score >= record.bestGameStats.score)
            return;
        // The best is a copy, so it stays valid while the list is changed. Removing it first keeps
        // one record per mode and difficulty.
        std::erase(playRecords, *best);
    }
    playRecords.push_back(record);
}

std::optional<PlayRecord> AllPlayerData::GetPlayRecord(
    const std::string& musicInfoId, GameModeType gameModeType, BeatmapDifficulty difficulty) {
    return GetOrCreateSongRecord(musicInfoId).GetRecord(gameModeType, difficulty);
}

std::optional<PlayRecord> AllPlayerData::GetPlayRecord(
    const std::string& musicInfoId, std::string_view beatmapInfoId) {
    return GetOrCreateSongRecord(musicInfoId).GetRecord(beatmapInfoId);
}

void AllPlayerData::UpdateRecordIfNeeded(const std::string& musicInfoId, const PlayRecord& record) {
    GetOrCreateSongRecord(musicInfoId).UpdateRecordIfNeeded(record);
}

// ---- As it is stored -----------------------------------------------------------------------------------

static constexpr const char* songsKey = "songRecordByMusicInfoId";

// Like FromJson, and enumerations by their numbers.
template <class T> static T ReadValue(const Json& json) {
    if constexpr (std::is_enum_v<T>) {
        const T value = T(ReadJson<std::int32_t>(json));
        // Refuses numbers that no enumerator has. Negative ones are turned away before NameOf is
        // asked, so a stored -1 throws.
        if (int(value) < 0 || NameOf(value).empty())
            throw JsonError("Expected a value of an enumeration");
        return value;
    } else if constexpr (IsJsonRecord<T>) {
        T record;
        // Each field is read by its own type, so nested records and the enumerations in them come
        // through this same function.
        ForEachField(record, [&]<class Field>(std::string_view name, Field& field) {
            field = ReadValue<Field>(GetMember(json, name));
        });
        return record;
    } else {
        return ReadJson<T>(json);
    }
}

Json AllPlayerData::Write() const {
    Json songs = Json::object();
    for (const auto& [id, song] : songRecordByMusicInfoId)
        songs[id] = ToJson(song);
    return {{songsKey, songs}};
}

AllPlayerData AllPlayerData::Read(const Json& json) {
    const Json& songs = GetMember(json, songsKey);
    // The keys serve as song ids, which an array wouldn't have.
    if (!songs.is_object())
        throw JsonError("Expected the songs by their ids");
    // Filled apart and returned whole, so a throw halfway leaves the caller's data untouched.
    AllPlayerData data;
    for (auto song = songs.begin(); song != songs.end(); ++song) {
        SongRecord& record = data.GetOrCreateSongRecord(song.key());
        // Taken as plain Json first, so that each play goes through ReadValue and its check of
        // enumerations.
        for (const Json& play : FromJson<std::vector<Json>>(GetMember(*song, "playRecords")))
            record.playRecords.push_back(ReadValue<PlayRecord>(play));
    }
    return data;
}

} // namespace Rhythm
