/*
 * Tests which plays replace a record, the exact JSON in which records are stored, and what happens
 * to stored data that cannot be read. The tests share a fixture with a fresh world and a manager
 * in its scene, and change the records through a reference to the manager's own data.
 */
#include "games/rhythm/records/PlayerDataManager.h"

#include "engine/core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Json.h"
#include "engine/storage/SaveGames.h"
#include "engine/testing/TestWorld.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/records/GameStats.h"

#include <gtest/gtest.h>
#include <string>
#include <vector>

namespace Rhythm {

namespace {

// Members are built in the order of declaration: the world must come first, as the manager is
// added to its active scene, and data refers into the manager.
class PlayerRecords : public testing::Test {
protected:
    // The mode's name serves as the beatmap id, so a lookup by "Slash" finds the Slash play. The
    // difficulty is always Hard.
    static PlayRecord Play(int score, GameModeType mode = GameModeType::Slash, int maxCombo = 0) {
        return {mode, BeatmapDifficulty::Hard, "song", std::string(NameOf(mode)),
            {.maxCombo = maxCombo, .score = score, .grade = GameStatsGrade::B}};
    }

    TestWorld world;
    PlayerDataManager& manager = ActiveScene().Add("Records").Add<PlayerDataManager>();
    AllPlayerData& data = manager.allPlayerData;
};

TEST_F(PlayerRecords, OnlyAHigherScoreOfTheSameModeReplacesOne) {
    // The first 500 is kept. The 900 belongs to Catch and leaves Slash alone, the second 500 only
    // ties in spite of its combo of 77, and 499 is lower.
    for (const PlayRecord& play :
        {Play(500), Play(900, GameModeType::Catch), Play(500, GameModeType::Slash, 77), Play(499)})
        data.UpdateRecordIfNeeded("song", play);
    EXPECT_EQ(data.GetPlayRecord("song", "Slash"), Play(500));
    data.UpdateRecordIfNeeded("song", Play(501));
    // Slash was recorded first, yet its new record is expected after the one for Catch: a
    // replacement goes to the end of the list.
    EXPECT_EQ(data.GetOrCreateSongRecord("song").playRecords,
        (std::vector {Play(900, GameModeType::Catch), Play(501)}));
    EXPECT_FALSE(data.GetPlayRecord("song", GameModeType::Slash, BeatmapDifficulty::Easy));
}

TEST_F(PlayerRecords, AreStoredInAFormThatStays) {
    manager.LoadPlayerData(); // there are none yet, which is no error
    data.UpdateRecordIfNeeded("song", Play(5));
    manager.SavePlayerData();
    // Enums are stored as numbers, here 1 for Hard and 2 for B, so moving an enumerator would
    // change the meaning of records that players already have. Renaming a field would change its
    // key.
    EXPECT_EQ(WriteJson(Saved().Find<Json>("playerData").value()),
        R"({"songRecordByMusicInfoId":{"song":{"playRecords":[{"gameModeType":0,"difficulty":1,"musicInfoId":"song",)"
        R"("beatmapInfoId":"Slash","bestGameStats":{"maxCombo":0,"score":5,"accuracy":0.0,"grade":2,"hit":0,"miss":0,)"
        R"("totalNotes":0,"perfect":0,"good":0,"perfectPercent":0.0,"goodPercent":0.0}}]}}})");
    data = {};
    manager.LoadPlayerData();
    EXPECT_EQ(data.GetPlayRecord("song", "Slash"), Play(5));

    manager.ClearAllPlayerData();
    EXPECT_TRUE(data.GetPlayRecord("song", "Slash"));
    manager.LoadPlayerData();
    EXPECT_FALSE(data.GetPlayRecord("song", "Slash"));
}

TEST_F(PlayerRecords, ThatCannotBeReadAreSetAsideBeforeTheNextSave) {
    // This is well-formed JSON, so ParseJson takes it and the failure comes only when it is read
    // as records.
    Saved().Set("playerData",
        ParseJson(R"({"songRecordByMusicInfoId":{"song":{"playRecords":[{"gameModeType":7}]}}})"));
    manager.LoadPlayerData();
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    manager.SavePlayerData();
    EXPECT_EQ(world.TakeErrors().size(), 1u); // which names the place
    // The save has put readable, empty records in place, so this load has nothing to report.
    manager.LoadPlayerData();
}

} // namespace

} // namespace Rhythm
