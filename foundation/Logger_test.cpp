#include "foundation/Logger.h"

#include "engine/device/Device.h"
#include "engine/testing/TestWorld.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/configuration/RemoteConfigManager.h"
#include "foundation/configuration/Utils.h"
#include "foundation/services/ServiceFile.h"
#include "foundation/settings/PlayerPrefsStore.h"

TEST(Logger, WatchesChosenUsersAndAShareOfInstallations) {
    TestWorld world;
    CurrentUserId() = "anna";
    PlayerPrefsStore::SetUserSeed(0.1f);
    ThisDevice().machine.model = "Acme Tab 2";
    struct Case {
        RemoteConfig config;
        bool isWatched;
    };
    const Case cases[] = {
        {{.bugfenderSampleRate = 0.1f}, true},
        {{.bugfenderSampleRate = 0.09f}, false},
        {{.bugfenderWhitelistUserIds = {"anna"}, .bugfenderSampleRate = 0}, true},
        {{.bugfenderWhitelistUserIds = {"annabel"}, .bugfenderSampleRate = 0}, false},
        {{.bugfenderWhitelistDeviceModels = {"Acme", "Acme Tab 2 (2023)"}, .bugfenderSampleRate = 0}, true},
        {{.bugfenderWhitelistDeviceModels = {"Acme Tab"}, .bugfenderSampleRate = 0}, false},
    };
    for (const auto& [config, isWatched] : cases) {
        RemoteConfigManager::instance().remoteConfig.Set(config);
        EXPECT_EQ(Logger::DetermineShouldLogToBugfender(), isWatched);
    }
    ThisDevice().machine.model = ""; // as on many desktops
    RemoteConfigManager::instance().remoteConfig.Set(cases[4].config);
    EXPECT_FALSE(Logger::DetermineShouldLogToBugfender());

    Utils::build().isEditor = true;
    RemoteConfigManager::instance().remoteConfig.Set({.bugfenderSampleRate = 1});
    EXPECT_FALSE(Logger::DetermineShouldLogToBugfender());
}

TEST(Logger, SendsLinesOnlyWhileWatched) {
    TestWorld world;
    PlayerPrefsStore::SetUserSeed(0.5f);
    Logger::Initialize(); // a tenth is watched by default: not this one
    Logger::Log("unseen");
    Logger::LogError("seen by the player alone");
    EXPECT_TRUE(world.TakeLines().empty());
    EXPECT_EQ(world.TakeErrors().size(), 1u);

    RemoteConfigManager::instance().remoteConfig.Set({.bugfenderSampleRate = 1});
    Logger::Log("watched");
    EXPECT_EQ(
        world.TakeLines(), (std::vector<std::string> {"Enabled sending logs to Bugfender.", "watched"}));
    const std::vector<Json> sent = ServiceFile("log").Read();
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(WriteJson(sent[1]), R"({"level":"debug","tag":"Zumalo","text":"watched"})");
}
