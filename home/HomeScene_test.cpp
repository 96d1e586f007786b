#include "engine/storage/ProtectedStore.h"
#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestPackages.h"
#include "foundation/testing/TestReports.h"
#include "foundation/tiles/GameTileAddressableUIContainer.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/SceneTransitionView.h"
#include "home/HomeScenes.h"
#include "home/HomeUISceneManager.h"
#include "home/HomeView.h"
#include "home/onboarding/OnboardingView.h"
#include "home/onboarding/PrivacyView.h"
#include "home/onboarding/SetupVideoView.h"

#include <gmock/gmock.h>

using testing::AnyOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

constexpr GameId gameIds[] {GameId::ConeKnockout, GameId::Reaction, GameId::LaserDodge, GameId::Kungfu,
    GameId::HighKicks, GameId::CopyCat, GameId::IceBreaker, GameId::SlapFish, GameId::NailedIt,
    GameId::DirtyDigger};

static Template<GameTile> Tile(GameId id) {
    return GameTileTemplate([](ElementParent) {},
        [id](GameTile& tile) {
            const auto game = std::make_shared<ActivityBase>();
            game->id = id;
            tile.games = {game};
            tile.gameSceneName = GameIdMethods::Name(id);
            if (id == GameId::HighKicks)
                tile.state = GameTile::State::InProgress;
            if (id == GameId::CopyCat)
                tile.state = GameTile::State::ComingSoon;
            if (id == GameId::SlapFish)
                tile.addressableType = GameTile::AddressableType::Remote;
        });
}

class HomeScene : public testing::Test {
protected:
    HomeScene() {
        GlobalConfig::instance().parseGraphQLEndpoint = "http://127.0.0.1:9/graphql"; // nobody is there
        std::vector<Template<GameTile>> tiles;
        for (const GameId id : gameIds) {
            tiles.push_back(Tile(id));
            world.scenes.Register(std::string(GameIdMethods::Name(id)), [](SceneObject&) {});
        }
        RegisterHomeScenes(world.scenes, tiles);
    }
    ~HomeScene() override {
        for (const std::string& error : world.TakeErrors())
            EXPECT_THAT(error, AnyOf(HasSubstr("connect to server"), HasSubstr("onboarding.mp4")));
    }

    void Step(float seconds) {
        for (int frame = 0; frame < std::max(1.0f, seconds * 60); ++frame)
            world.Step(1 / 60.0f);
    }

    void Open() {
        Forget(world.scenes.Load("HomeUIScene", LoadMode::Single));
        Step(0.05f);
    }

    void OpenAs(const std::string& userId) {
        Protected().Set("ParseCurrentUser", R"({"sessionToken":"secret","userId":")" + userId + R"("})");
        Open();
    }

    void Press(Key key) {
        input.Tap(key);
        Step(0.3f);
    }

    void Press(const Button& button) {
        input.Tap(button.object());
        Step(0.3f);
    }

    template <class T> static Ref<T> Front() {
        T* view = dynamic_cast<T*>(&*manager().topView());
        return view ? Ref<T>(*view) : Ref<T>();
    }

    static HomeUISceneManager& manager() {
        return dynamic_cast<HomeUISceneManager&>(*ViewManager::GetTopViewManager());
    }
    static HomeView& home() { return *manager().homeView; }

    static std::vector<std::string> TileNames() {
        std::vector<std::string> names;
        for (const Ref<GameTile>& tile : home().tiles)
            names.push_back(tile->object().name);
        return names;
    }

    static Ref<GameTile> TileOf(GameId id) {
        for (const Ref<GameTile>& tile : home().tiles)
            if (tile->primaryGame()->id == id)
                return tile;
        return {};
    }

    TestWorld world;
    TestInput input;
};

// With keys alone, and without any backend.
TEST_F(HomeScene, IntroducesItselfToNewPlayers) {
    Open();
    EXPECT_TRUE(Front<OnboardingView>());
    Press(Key::Escape); // leads nowhere
    Press(Key::Return);
    const Ref<SetupVideoView> video = Front<SetupVideoView>();
    ASSERT_TRUE(video);
    ASSERT_TRUE(
        world.StepUntil([&] { return video->mediaPlayer->IsPrepared() || video->gradient->IsActive(); }));
    EXPECT_EQ(Settings().Integer("isOnboarded"), 1);
    Press(Key::Escape);
    input.Tap(Key::Return);               // skips the video, or goes on if there is none
    video->mediaPlayer->finished.Raise(); // while it fades
    Step(0.3f);
    ASSERT_TRUE(Front<PrivacyView>());
    Press(Key::Return);
    EXPECT_TRUE(Front<HomeView>());
    EXPECT_THAT(manager().viewStack, SizeIs(1));

    Open(); // later
    EXPECT_TRUE(Front<HomeView>());
    EXPECT_THAT(Reported("first_app_open"), SizeIs(1));
    EXPECT_THAT(Reported("use_with_no_current_user"), SizeIs(1));
}

TEST_F(HomeScene, StartsWhatGoesOnForTheWholeRunOnce) {
    OpenAs("ada");
    EXPECT_TRUE(GameDataStore::instance().isHomeUISceneInitialized);
    EXPECT_EQ(Reported("log_in").at(0)["user_id"], "ada");
    EXPECT_THAT(Reported("crash_detection"), SizeIs(1));
    Open();
    EXPECT_THAT(Reported("crash_detection"), SizeIs(1));
    EXPECT_THAT(Reported("log_in"), SizeIs(2));
    for (const std::string& line : world.TakeLines())
        EXPECT_THAT(line, Not(HasSubstr("secret")));
}

TEST_F(HomeScene, ShowsEachPlayerTheSameOrderAgain) {
    OpenAs("ada");
    const std::vector<std::string> ofAda = TileNames();
    EXPECT_THAT(ofAda, SizeIs(std::size(gameIds) - 1)); // one is not ready
    EXPECT_EQ(ofAda[0], "Reaction");
    EXPECT_EQ(ofAda[1], "LaserDodge");
    EXPECT_EQ(ofAda.back(), "CopyCat"); // coming soon
    Open();
    EXPECT_EQ(TileNames(), ofAda);
}

TEST_F(HomeScene, LeadsToAGameAndBackToTheSamePlace) {
    OpenAs("ada");
    for (int i = 0; i < 3; ++i)
        Press(Key::Down);
    Step(0.5f);
    const glm::vec2 place = home().scrollRect->content->anchoredPosition();
    const std::string selected = SelectedObject()->name;
    EXPECT_GT(place.y, 100);
    input.Tap(Key::Return);
    input.Tap(Key::Return); // twice is no more than once
    Step(0.05f);
    EXPECT_TRUE(Front<SceneTransitionView>());
    Press(Key::Escape);
    EXPECT_EQ(ActiveScene().name, selected);
    EXPECT_EQ(Reported("transit_to_game_scene").at(0)["scene_name"], selected);

    Open();
    Step(1);
    EXPECT_EQ(home().scrollRect->content->anchoredPosition(), place);
    EXPECT_EQ(SelectedObject()->name, selected);
}

TEST_F(HomeScene, StaysUsableIfAGameCannotBeLoaded) {
    OpenAs("ada");
    TileOf(GameId::Reaction)->gameSceneName = "Nowhere";
    TileOf(GameId::LaserDodge)->gameSceneName = " ";
    world.TakeErrors();
    Press(Key::Return);
    Step(0.3f);
    EXPECT_THAT(world.TakeErrors(), Contains("There is no scene Nowhere"));
    Press(Key::Right);
    Press(Key::Return);
    EXPECT_THAT(
        world.TakeErrors(), Contains("Unable to open game LaserDodge: gameSceneName is not defined."));

    world.scenes.Register("Broken", [](SceneObject&) { throw std::runtime_error("broken"); });
    TileOf(GameId::LaserDodge)->gameSceneName = "Broken";
    Press(Key::Return);
    Step(0.5f);
    EXPECT_THAT(world.TakeErrors(), Contains("broken"));
    EXPECT_TRUE(Front<HomeView>());
    Press(Key::Return);
    EXPECT_EQ(ActiveScene().name, "LaserDodge");
}

TEST_F(HomeScene, DownloadsAGameBeforeItOpens) {
    const TestPackages packages({{"SlapFish", "a fish"}});
    OpenAs("ada");
    home().ToggleMetadata();
    const Ref<GameTile> tile = TileOf(GameId::SlapFish);
    home().PressTile("slapfish", false);
    Step(0.1f);
    EXPECT_FALSE(tile->addressableUIContainer->isDownloading()); // nobody has that name
    home().PressTile("slapfish", true);
    Step(0.05f);
    home().PressTile(TileOf(GameId::Kungfu)); // meanwhile the player has chosen another one
    Step(0.5f);
    EXPECT_EQ(ActiveScene().name, "Kungfu");

    Open();
    EXPECT_TRUE(world.StepUntil([] { return Packages().MissingBytes("SlapFish") == 0; }));
    const Ref<GameTile> downloaded = TileOf(GameId::SlapFish);
    downloaded->UpdateMetadataSectionButtons();
    home().scrollRect->ScrollTo(UIRectangle::On(downloaded->object()), 0, 0);
    Step(0.05f);
    Press(*downloaded->deleteButton);
    ASSERT_TRUE(Front<AlertDialogView>());
    Press(*Front<AlertDialogView>()->rightButton);
    EXPECT_TRUE(world.StepUntil([] { return Packages().MissingBytes("SlapFish") > 0; }));
    Step(0.3f);
    EXPECT_TRUE(Front<HomeView>());
    EXPECT_TRUE(downloaded->downloadButton->object().IsActive());
}

TEST_F(HomeScene, ShowsTheVideoAgainFromItsSettings) {
    OpenAs("ada");
    Press(Key::Up);
    Press(Key::Return);
    ASSERT_TRUE(Front<AlertDialogView>());
    Press(*Front<AlertDialogView>()->rightButton);
    ASSERT_TRUE(Front<SetupVideoView>());
    Press(*Front<SetupVideoView>()->closeButton);
    EXPECT_TRUE(Front<HomeView>());
    Press(Key::Down);
    EXPECT_EQ(SelectedObject()->name, "Reaction");
}

TEST_F(HomeScene, LetsOnlyMakersIntoTheirScene) {
    OpenAs("ada");
    Press(Key::D);
    EXPECT_FALSE(manager().openedDevScene);
    Utils::build().isProduction = false;
    Press(Key::D);
    EXPECT_TRUE(manager().openedDevScene);
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        for (const int finger : {0, 1})
            input.Touch(finger, phase, {1, 1});
        Step(0.05f);
    }
    EXPECT_FALSE(manager().openedDevScene);
}

TEST_F(HomeScene, FollowsLinks) {
    DeepLinkManager& links = ActiveScene().Add("Links").Add<DeepLinkManager>();
    world.scenes.KeepThroughLoads(links.object());
    Step(0.05f);
    const auto open = [&](const char* scene) {
        links.branchMetadata.Set(DeepLinkManager::Metadata {{"zu_game_scene", scene}});
        Step(0.5f);
    };
    Open();
    open("laserdodge");
    EXPECT_TRUE(Front<OnboardingView>());
    EXPECT_TRUE(links.branchMetadata.value()); // has to wait
    Settings().SetInteger("isOnboarded", 1);
    Open();
    Step(0.5f);
    EXPECT_EQ(ActiveScene().name, "LaserDodge");
    EXPECT_FALSE(links.branchMetadata.value());

    Open();
    open("elsewhere");
    EXPECT_TRUE(Front<HomeView>());
    EXPECT_FALSE(links.branchMetadata.value());
}
