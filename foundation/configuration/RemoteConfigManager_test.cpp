/*
 * Runs the manager against a file that stands in for the remote values, and steps the world's
 * clock to reach the periodic fetches. Covers values that are set, missing, unreadable or of the
 * wrong type, and what a request says about the user. The last test is about the cache of
 * GlobalConfig.
 */
#include "foundation/configuration/RemoteConfigManager.h"

#include "engine/core/DataFolder.h"
#include "engine/storage/Files.h"
#include "engine/testing/TestWorld.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"

#include <gmock/gmock.h>

static void Publish(const std::string& values) { ReplaceFile(DataFolder() / "remote-config.json", values); }

TEST(RemoteConfigManager, TakesWhatWasSetAndKeepsDefaultsForTheRest) {
    TestWorld world;
    RemoteConfigManager& manager = RemoteConfigManager::instance();
    manager.Initialize();
    // The default in RemoteConfig is false, so true shows that Initialize has already fetched and
    // applied values.
    EXPECT_TRUE(manager.remoteConfig.value().canAccessJambooParty); // as our own configuration says

    // The list of users is given as a string that itself holds JSON.
    Publish(
        R"({"enableSetupRecording": true, "assignmentId": "b", "bugfenderWhitelistUserIds": "[\"anna\"]"})");
    // A production build, the default, fetches every 3600 seconds, so this step reaches the next
    // fetch.
    world.Step(3600);
    EXPECT_TRUE(manager.remoteConfig.value().enableSetupRecording);
    // The new file does not mention this switch, so it falls from true back to the default.
    EXPECT_FALSE(manager.remoteConfig.value().canAccessJambooParty);
    EXPECT_FLOAT_EQ(manager.remoteConfig.value().bugfenderSampleRate, 0.1f);
    EXPECT_THAT(manager.remoteConfig.value().bugfenderWhitelistUserIds, testing::ElementsAre("anna"));
    EXPECT_EQ(manager.assignmentId, "b");

    Publish("{"); // the values of the last fetch stay
    manager.FetchRemoteConfig();
    EXPECT_TRUE(manager.remoteConfig.value().enableSetupRecording);
    EXPECT_EQ(world.TakeErrors().size(), 1u);

    Publish(
        R"({"bugfenderSampleRate": "all", "bugfenderWhitelistUserIds": 7, "canAccessJambooParty": true})");
    manager.FetchRemoteConfig();
    EXPECT_FLOAT_EQ(manager.remoteConfig.value().bugfenderSampleRate, 0.1f);
    EXPECT_TRUE(manager.remoteConfig.value().canAccessJambooParty);
    // One error each for the rate that is no number and the list that is none; the valid switch
    // beside them is still taken.
    EXPECT_EQ(world.TakeErrors().size(), 2u);
}

TEST(RemoteConfigManager, TellsTheServiceWhoAsks) {
    TestWorld world;
    // Build, user and seed are set before Initialize, which sends them with its first fetch.
    Utils::build().isProduction = false;
    CurrentUserId() = "anna";
    PlayerPrefsStore::SetUserSeed(0.3f);
    RemoteConfigManager::instance().Initialize();
    world.Step(120);
    const std::vector<Json> fetches = ServiceFile("remote-config").Read();
    // One fetch from Initialize and one after the 120 seconds that apply outside production.
    ASSERT_EQ(fetches.size(), 2u);
    EXPECT_EQ(fetches[1]["environment"], RemoteConfigManager::environmentId());
    EXPECT_EQ(fetches[1]["user"], "anna");
    EXPECT_EQ(WriteJson(fetches[1]["userAttributes"]), R"({"userSeed":0.3})");

    RemoteConfigManager::instance().StopFetchingRemoteConfigPeriodically();
    // The loop is still in its wait when it is stopped, and must end without another fetch.
    world.Step(120);
    EXPECT_EQ(ServiceFile("remote-config").Read().size(), 2u);
}

TEST(GlobalConfig, IsLoadedOnceByItsName) {
    TestWorld world;
    // Changed through the reference; loading by name must give the same object and not read the
    // file again.
    GlobalConfig::staging().name = "trials";
    EXPECT_EQ(GlobalConfig::LoadConfig("StagingGlobalConfig").name, "trials");
    EXPECT_EQ(&GlobalConfig::instance(), &GlobalConfig::production());
    EXPECT_THROW(GlobalConfig::LoadConfig("Nowhere"), std::runtime_error);
}
