/*
 * Checks the stored settings in a fresh TestWorld for each test: the values before anything is
 * stored, the exact texts that are written, and what reading makes of damaged ones. Some tests use
 * Settings() directly to see or plant the raw text behind a function.
 */
#include "foundation/settings/PlayerPrefsStore.h"

#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableURLEvaluation.h"

namespace PlayerPrefsStore {

TEST(PlayerPrefsStore, KnowsNothingAtFirst) {
    TestWorld world;
    EXPECT_TRUE(saveVideo.value());
    EXPECT_FALSE(hasFirstActivity.value());
    EXPECT_FALSE(shownNativePushNotificationAlertFromTeaser());
    EXPECT_EQ(poseDetectionTestResultToSelect(), std::nullopt);
    EXPECT_TRUE(flexiblePlayerSettings().empty());
    EXPECT_TRUE(playedJambooPartyMiniGameIds().empty());
    EXPECT_EQ(GetLastPlayedGameVersion(GameId::ZedudeJump), 0);
    EXPECT_EQ(BunnyHop::bunnyHopRecords(), std::nullopt);
    EXPECT_EQ(JumpRope::GetCharacterId(JumpRope::FarmState::Gallery), "cat");
    EXPECT_EQ(JumpRope::GetOffset(JumpRope::FarmState::Gallery, {1, 2}), glm::vec2(1, 2));

    // The first call draws and stores the seed, so the second must give the same number.
    const float seed = userSeed();
    EXPECT_GT(seed, 0);
    EXPECT_LE(seed, 1);
    EXPECT_EQ(userSeed(), seed);
}

TEST(PlayerPrefsStore, StoresRecordsInTheirLastingForm) {
    TestWorld world;
    SetFlexiblePlayerSettings({{GameId::WhackAMole, 2}});
    // The exact text matters because it outlives the build that wrote it: a changed name would
    // make older data unreadable.
    EXPECT_EQ(Settings().Text("flexiblePlayerPreference"), R"({"WhackAMole":2})");
    EXPECT_EQ(flexiblePlayerSettings().at(GameId::WhackAMole), 2);

    SetPoseDetectionTestResultToSelect(PoseDetectionTestResult {"fast", 31.5, ProcessorType::CPU});
    EXPECT_EQ(Settings().Text("poseDetectionTestResultToSelect"),
        R"({"modelName":"fast","averageFPS":31.5,"processorType":2})");
    EXPECT_EQ(poseDetectionTestResultToSelect()->processorType, ProcessorType::CPU);
    SetPoseDetectionTestResultToSelect(std::nullopt);
    EXPECT_FALSE(Settings().Has("poseDetectionTestResultToSelect"));

    JumpRope::SetCharacterId(JumpRope::FarmState::Gallery, "pig");
    EXPECT_EQ(Settings().Text("Tarn.JumpRope.Gallery.CharacterId"), "pig");

    BunnyHop::SetBunnyHopRecordForLevel({.score = 3, .stars = 2}, "levels/1");
    EXPECT_EQ(BunnyHop::bunnyHopRecords()->at("levels/1").stars, 2);
    // A record exists and both versions are still 0, below the latest version 1, so the dialog is
    // due. Having played version 1 is enough to end that.
    EXPECT_TRUE(BunnyHop::shouldShowNewLevelDialog());
    SetPlayedGameVersion(GameId::ZedudeJump, 1);
    EXPECT_FALSE(BunnyHop::shouldShowNewLevelDialog());
}

TEST(PlayerPrefsStore, PassesOverWhatIsDamaged) {
    TestWorld world;
    // Two numbers are too few for a state and give the default, without harm to the game beside
    // it.
    Settings().SetText("adaptiveQualitySettings", R"({"Reaction":[1,2],"LaserDodge":[1,2,3]})");
    EXPECT_EQ(adaptiveQualitySettings().at(GameId::Reaction), AdaptiveQualityState());
    EXPECT_EQ(adaptiveQualitySettings().at(GameId::LaserDodge), (AdaptiveQualityState {1, 2, 3}));

    // Each of the six keys is damaged in four ways: broken JSON, a bare number, an object with a
    // wrong value and a nested list. All the readers run each time and must find nothing rather
    // than throw.
    for (const char* key : {"adaptiveQualitySettings", "flexiblePlayerPreference", "lastPlayedGameVersions",
             "poseDetectionTestResultToSelect", "playedJambooPartyMiniGameIds", "bunnyHopRecords"})
        for (const char* damaged : {"{", "7", R"({"Reaction":"x"})", "[[1]]"}) {
            Settings().SetText(key, damaged);
            EXPECT_TRUE(adaptiveQualitySettings().empty());
            EXPECT_TRUE(flexiblePlayerSettings().empty());
            EXPECT_EQ(GetLastPlayedGameVersion(GameId::Reaction), 0);
            EXPECT_EQ(poseDetectionTestResultToSelect(), std::nullopt);
            EXPECT_TRUE(playedJambooPartyMiniGameIds().empty());
            EXPECT_FALSE(BunnyHop::hasExistingRecords());
            Settings().Delete(key);
        }
    EXPECT_FALSE(world.TakeErrors().empty());

    // Writing over unreadable records starts from an empty map, so just the new level is left.
    Settings().SetText("bunnyHopRecords", "[");
    BunnyHop::SetBunnyHopRecordForLevel({.stars = 2}, "levels/1");
    EXPECT_EQ(BunnyHop::bunnyHopRecords()->size(), 1u);
    world.TakeErrors();
}

TEST(PlayerPrefsStore, KeepsDeveloperViewsOutOfProduction) {
    TestWorld world;
    SetShowInGameProfileDevUIAtLaunch(true);
    // The flag is stored, yet the build counts as production until the next line changes that.
    EXPECT_FALSE(showInGameProfileDevUIAtLaunch());
    Utils::build().isProduction = false;
    EXPECT_TRUE(showInGameProfileDevUIAtLaunch());
}

TEST(PlayerPrefsStore, SwitchesBetweenTheTwoPlacesOfContent) {
    TestWorld world;
    AddressableURLEvaluation::buckets() = {"first", "mirror"};
    // Nothing is stored yet, so this is the default of the build; each toggle then stores the
    // other path.
    EXPECT_EQ(addressableDefaultBucketPath(), "first");
    ToggleAddressableDefaultBucketPath();
    EXPECT_EQ(addressableDefaultBucketPath(), "mirror");
    ToggleAddressableDefaultBucketPath();
    EXPECT_EQ(addressableDefaultBucketPath(), "first");
}

} // namespace PlayerPrefsStore
