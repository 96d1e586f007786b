/*
 * Plays a whole round in the loaded GameScreens scene, from the setup through the game and its
 * summary to the next setup, with Return as the only input. Camera, pose network and backend are
 * replaced before the scene is loaded, so its objects meet the test's versions from the start.
 * From then on the test polls: it shows a picture, steps the world and looks at which view is on
 * top.
 */
#include "engine/camera/Cameras.h"
#include "engine/testing/TestCamera.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/UIImage.h"
#include "foundation/configuration/GlobalConfig.h"
#include "gameframework/GameFrameworkScenes.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "pose/testing/TestPoseMaps.h"
#include "pose/testing/TestPoses.h"

// A player stands before the camera and has a remote in the hand.
TEST(GameScreensScene, LeadsThroughAGameAndIntoTheNextOne) {
    TestPoseMaps maps;
    maps.Add(*StandingPose({128, 45}, 1.1));
    // The connection stays open without an answer, so the screens have to get along without the
    // backend.
    TestServer silentBackend([](const auto&) { return TestServer::Reply {.bytes = "", .staysOpen = true}; });
    TestWorld world;
    TestInput input;
    TestPoseNetwork::Install(maps);
    GlobalConfig::instance().parseGraphQLEndpoint = GlobalConfig::instance().parseEndpoint =
        silentBackend.address();
    const auto camera = std::make_shared<TestCamera>();
    world.services.Get<Cameras>().Replace({camera});
    RegisterGameFrameworkScenes(world.scenes);
    Forget(world.scenes.Load("GameScreens", LoadMode::Single));

    // Gives up after 1000 steps of 0.1 s, which is 100 s of game time. The condition is asked once
    // more at the end to tell success from giving up.
    const auto waitFor = [&](const auto& condition) {
        for (int i = 0; i < 1000 && !condition(); ++i) {
            camera->Show(Image({320, 180}));
            world.Step(0.1f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // for those who look at the picture
        }
        return bool(condition());
    };
    Ref<GameUIManager> screens;
    // Looks up the manager at each check, because playing again may bring another one. The last
    // one found stays in screens and is used for the summary below.
    const auto isInFront = [&]<class T>(std::type_identity<T>) {
        return [&] {
            screens = ActiveScene().FindInChildren<GameUIManager>();
            return screens && !screens->viewStack.empty() && dynamic_cast<T*>(&*screens->topView());
        };
    };
    ASSERT_TRUE(waitFor(isInFront(std::type_identity<GameSetupView>())));
    // No key is tapped before this: the standing player alone gets through the setup.
    ASSERT_TRUE(waitFor(isInFront(std::type_identity<GameControlView>())));

    input.Tap(Key::Return); // shows the button that stops the game
    world.Step(0.5f);
    input.Tap(Key::Return);
    ASSERT_TRUE(waitFor(isInFront(std::type_identity<GameSummaryView>())));
    const Ref<GameSummaryView> summary = screens->FindTopViewOfType<GameSummaryView>();
    EXPECT_TRUE(waitFor([&] { return bool(summary->Thumbnail()->picture); }));

    for (int i = 0; i < 50; ++i) // meanwhile the button that stopped the game hides itself
        world.Step(0.1f);
    input.Tap(Key::Return); // plays again
    EXPECT_TRUE(waitFor(isInFront(std::type_identity<GameSetupView>())));
    // The reference has become empty, so the old summary did not survive the replay.
    EXPECT_FALSE(summary);
}
