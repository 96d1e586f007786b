/*
 * Leads from the splash screen through the introduction into a game that must be downloaded, using
 * nothing but Return and Escape. The download is first refused for lack of space, in two
 * languages, and then allowed. After each key the test asks which view is on top, since that is
 * what the next key will reach. A local server delivers the package and counts the requests.
 */
#include "engine/device/Device.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"
#include "engine/text/Localization.h"
#include "engine/ui/Label.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/FoundationScenes.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/testing/TestPackages.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/ViewManager.h"
#include "home/HomeScenes.h"
#include "home/HomeView.h"
#include "home/onboarding/SetupVideoView.h"

#include <gmock/gmock.h>

// The application with one game that has to be downloaded, and somebody who has nothing but a remote.
class KeysOnly : public testing::Test {
protected:
    KeysOnly() {
        GlobalConfig::instance().parseGraphQLEndpoint = "http://127.0.0.1:9/graphql"; // nobody is there
        RegisterFoundationScenes(world.scenes);
        // The tile needs no look and its scene no content, since only the way there is tested.
        RegisterHomeScenes(world.scenes,
            {GameTileTemplate([](ElementParent) {},
                [](GameTile& tile) {
                    tile.games = {std::make_shared<ActivityBase>()};
                    tile.gameSceneName = "Farm";
                    tile.addressableType = GameTile::AddressableType::Remote;
                })});
        world.scenes.Register("Farm", [](SceneObject&) {});
    }

    ~KeysOnly() override {
        for (const std::string& error : world.TakeErrors())
            EXPECT_THAT(error, testing::ContainsRegex("connect to server|onboarding.mp4"));
    }

    // Goes in steps of a twentieth of a second: 0.4 seconds are 8 frames, 4.5 seconds are 90.
    void Wait(float seconds) {
        for (int frame = 0; frame < seconds * 20; ++frame)
            world.Step(0.05f);
    }

    void Press(Key key) {
        input.Tap(key);
        Wait(0.4f);
    }

    // Gives null if the view on top is of another type, so it also serves as the question which
    // view is in front.
    template <class T> static T* Front() {
        return dynamic_cast<T*>(&*ViewManager::GetTopViewManager()->topView());
    }

    TestWorld world;
    TestInput input;
    TestServer server {[](const auto&) { return TestServer::Answer(200, "a pig"); }};
    // Needs the server's address, so it must stay declared after the server.
    const TestPackages packages {{{"Farm", "a pig"}}, server.address()};
};

TEST_F(KeysOnly, LeadFromTheSplashIntoADownloadedGame) {
    Forget(world.scenes.Load("SplashScene", LoadMode::Single));
    Wait(4.5f);
    Press(Key::Return); // the first of the introduction's three pages
    const SetupVideoView* video = Front<SetupVideoView>();
    ASSERT_TRUE(video);
    // Either sign will do, because the introduction's video may be missing on this machine.
    ASSERT_TRUE(
        world.StepUntil([&] { return video->mediaPlayer->IsPrepared() || video->gradient->IsActive(); }));
    Press(Key::Return);
    Press(Key::Return);
    ASSERT_TRUE(Front<HomeView>());

    // Without free space, Return on the tile opens a dialog instead of starting the download.
    ThisDevice().freeMegabytes = [] { return 0; };
    Press(Key::Return);
    ASSERT_TRUE(Front<AlertDialogView>());
    const std::string english = Front<AlertDialogView>()->contentText->text();
    Press(Key::Escape);
    ASSERT_TRUE(Front<HomeView>());

    // The same refusal must now come in other words than those kept in english.
    Texts().locale.Set("zh-Hans");
    Press(Key::Return);
    ASSERT_TRUE(Front<AlertDialogView>());
    EXPECT_NE(Front<AlertDialogView>()->contentText->text(), english);
    Press(Key::Return); // answers the dialog, and not the tile below it
    ASSERT_TRUE(Front<HomeView>());

    // Now there is room, and the same key leads on into the game.
    ThisDevice().freeMegabytes = [] { return 500; };
    Press(Key::Return);
    EXPECT_TRUE(world.StepUntil([&] {
        Wait(0.05f);
        return ActiveScene().name == "Farm";
    }));
    // The two refused attempts asked the server for nothing, and the package was fetched once.
    EXPECT_THAT(server.TakeRequests(), testing::SizeIs(1));
}
