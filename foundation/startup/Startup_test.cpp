/*
 * Runs the startup scenes in a test world, from the splash to the home screen or the developers'
 * view, and feeds links to DeepLinkManager. The scene tests begin with StartWithSplash and let
 * time pass with SceneAfter; the link test needs the manager alone and reads what was reported.
 */
#include "engine/testing/TestWorld.h"
#include "foundation/FoundationScenes.h"
#include "foundation/configuration/Utils.h"
#include "foundation/services/DeepLinkService.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/startup/AppStateManager.h"
#include "foundation/startup/DeepLinkManager.h"
#include "foundation/startup/InGameProfileDevUI.h"
#include "foundation/testing/TestReports.h"

static void StartWithSplash(TestWorld& world) {
    RegisterFoundationScenes(world.scenes);
    // The home scene is empty here; only its name matters.
    world.scenes.Register("HomeUIScene", [](SceneObject&) {});
    Forget(world.scenes.Load("SplashScene", LoadMode::Single));
    world.Step(0);
}

static std::string SceneAfter(TestWorld& world, float seconds) {
    // Small steps, so that the wait, the fade and the loads get frames of their own.
    for (float left = seconds; left > 0; left -= 0.1f)
        world.Step(0.1f);
    return ActiveScene().name;
}

TEST(Startup, GoesFromTheSplashToTheHomeScreen) {
    TestWorld world;
    StartWithSplash(world);
    // 3.2 s is the splash's own wait, so the fade is not over yet.
    EXPECT_EQ(SceneAfter(world, 3.2f), "SplashScene");
    EXPECT_EQ(SceneAfter(world, 0.7f), "HomeUIScene");
    EXPECT_TRUE(AppStateManager::Instance());
    EXPECT_TRUE(DeepLinkManager::Instance());
}

TEST(Startup, OpensTheMakersViewIfTheyWantIt) {
    class Profile : public InGameProfileDevUI {
    public:
        bool isOpen = false;
        Task<void> OpenDevUI() override {
            isOpen = true;
            co_return;
        }
    };
    TestWorld world;
    Utils::build().isProduction = false;
    PlayerPrefsStore::SetShowInGameProfileDevUIAtLaunch(true);
    StartWithSplash(world);
    Profile& profile = ActiveScene().Add("Profile").Add<Profile>();
    // It is made in the splash scene, and a Single load would take it away before InitialScene
    // looks for it.
    world.scenes.KeepThroughLoads(profile.object());
    EXPECT_EQ(SceneAfter(world, 5), "InitialScene");
    EXPECT_TRUE(profile.isOpen);
}

TEST(DeepLinkManager, TellsWhichGameALinkNames) {
    TestWorld world;
    DeepLinkManager& manager = ActiveScene().Add<DeepLinkManager>();
    world.Step(0);
    // Starting already handles one link without metadata, which gives the first report.
    EXPECT_EQ(manager.branchMetadata.value(), DeepLinkManager::Metadata());
    EXPECT_EQ(Reported("open_branch_deep_link").size(), 1u);

    DeepLinkService::instance().Open("zumalo://open?zu_game_scene=Box%20Attack&zu_campaign=spring&id=7");
    EXPECT_EQ(manager.branchMetadata.value(),
        (DeepLinkManager::Metadata {
            {"id", "7"}, {"zu_campaign", "spring"}, {"zu_game_scene", "Box Attack"}}));
    const Json reported = Reported("open_branch_deep_link").at(1);
    EXPECT_EQ(reported["game_scene"], "Box Attack");
    EXPECT_EQ(reported["campaign"], "spring");
    // Without the prefix it stays in the metadata but is not reported.
    EXPECT_FALSE(reported.contains("id"));

    // Ends in the error branch: one logged error and no third report.
    DeepLinkService::instance().Open("no link");
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    EXPECT_EQ(Reported("open_branch_deep_link").size(), 2u);
}
