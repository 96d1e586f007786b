#include "foundation/configuration/RemoteConfigManager.h"

#include "engine/core/DataFolder.h"
#include "engine/testing/TestWorld.h"

#include <fstream>

TEST(RemoteConfigManager, TakesWhatWasSetAndKeepsDefaultsForTheRest) {
    TestWorld world;
    RemoteConfigManager& manager = RemoteConfigManager::instance();
    manager.Initialize();
    EXPECT_TRUE(manager.remoteConfig.value().canAccessJambooParty); // as our own configuration says

    std::ofstream(DataFolder() / "remote-config.json")
        << R"({"enableSetupRecording": true, "assignmentId": "b"})";
    world.Step(3600);
    EXPECT_TRUE(manager.remoteConfig.value().enableSetupRecording);
    EXPECT_FALSE(manager.remoteConfig.value().canAccessJambooParty);
    EXPECT_FLOAT_EQ(manager.remoteConfig.value().bugfenderSampleRate, 0.1f);
    EXPECT_EQ(manager.assignmentId, "b");

    for (const char* wrong : {R"({"canAccessJambooParty": "yes"})", R"({"assignmentId": 7})",
             R"({"bugfenderSampleRate": -1})", R"({"bugfenderSampleRate": 1e9})"}) {
        std::ofstream(DataFolder() / "remote-config.json") << wrong;
        manager.FetchRemoteConfig();
        EXPECT_TRUE(manager.remoteConfig.value().enableSetupRecording) << wrong;
        EXPECT_EQ(world.TakeErrors().size(), 1u) << wrong;
    }
}
