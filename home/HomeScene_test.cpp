/*
 * Drives the home scene as a player would, by keys, taps, touches and links, and checks which view
 * is in front, what is selected and what was reported. The HomeScene fixture registers ten tiles,
 * three of them changed by Tile. A test then calls Open or OpenAs, and often Open again for a
 * later visit, which relies on what the first visit left behind. Scenes load and views fade while
 * the test steps the world, so the length of a Step decides whether a check falls within a
 * transition or after it.
 */
#include "engine/core/Threads.h"
#include "engine/storage/StoredSettings.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestPackages.h"
#include "foundation/testing/TestReports.h"
#include "foundation/tiles/GameTileAddressableUIContainer.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/SceneTransitionView.h"
#include "home/DevScene.h"
#include "home/onboarding/OnboardingView.h"
#include "home/onboarding/PrivacyView.h"
#include "home/onboarding/SetupVideoView.h"
#include "home/testing/HomeSceneTest.h"
#include "media/files/UnkeptSessions.h"
#include "progression/coins/ProgressMeterBar.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

constexpr GameId gameIds[] {GameId::ConeKnockout, GameId::Reaction, GameId::LaserDodge, GameId::Kungfu,
    GameId::HighKicks, GameId::CopyCat, GameId::IceBreaker, GameId::SlapFish, GameId::NailedIt,
    GameId::DirtyDigger};

static Template<GameTile> Tile(GameId id) {
    Template<GameTile> plain = HomeSceneTest::PlainTile(id);
    plain.Change([id](GameTile& tile) {
        // This is the tile that the home view leaves out, which makes nine names out of ten games.
        if (id == GameId::HighKicks)
            tile.state = GameTile::State::InProgress;
        if (id == GameId::CopyCat)
            tile.state = GameTile::State::ComingSoon;
        // The only tile whose game has to be downloaded, so the tests of packages and of the
        // download button use it.
        if (id == GameId::SlapFish)
            tile.addressableType = GameTile::AddressableType::Remote;
    });
    return plain;
}

class HomeScene : public HomeSceneTest {
protected:
    HomeScene() {
        std::vector<Template<GameTile>> tiles;
        for (const GameId id : gameIds)
            tiles.push_back(Tile(id));
        Register(tiles);
    }

    static std::vector<std::string> TileNames() {
        std::vector<std::string> names;
        for (const Ref<GameTile>& tile : home().tiles)
            names.push_back(tile->object().name);
        return names;
    }

    // Gives an empty Ref for a game without a visible tile, such as HighKicks.
    static Ref<GameTile> TileOf(GameId id) {
        for (const Ref<GameTile>& tile : home().tiles)
            if (tile->primaryGame()->id == id)
                return tile;
        return {};
    }
};

// With keys alone, and without any backend.
TEST_F(HomeScene, IntroducesItselfToNewPlayers) {
    Open();
    EXPECT_TRUE(Front<OnboardingView>());
    Press(Key::Escape); // leads nowhere
    Press(Key::Return);
    const Ref<SetupVideoView> video = Front<SetupVideoView>();
    ASSERT_TRUE(video);
    // Either outcome will do, as the video may not be playable where the test runs; then the
    // gradient shows instead.
    ASSERT_TRUE(
        world.StepUntil([&] { return video->mediaPlayer->IsPrepared() || video->gradient->IsActive(); }));
    // Already stored at the video, before the privacy page has been seen.
    EXPECT_EQ(Settings().Integer("isOnboarded"), 1);
    Press(Key::Escape);
    input.Tap(Key::Return);               // skips the video, or goes on if there is none
    // The end of the video arrives after the key has already led on. It must not lead on a second
    // time, past the privacy page.
    video->mediaPlayer->finished.Raise(); // while it fades
    Step(0.3f);
    ASSERT_TRUE(Front<PrivacyView>());
    Press(Key::Return);
    EXPECT_TRUE(Front<HomeView>());
    // The introductory views have left the stack and aren't just covered.
    EXPECT_THAT(manager().viewStack, SizeIs(1));

    Open(); // later
    EXPECT_TRUE(Front<HomeView>());
    // Counted over both visits, so the second one must not have reported it again.
    EXPECT_THAT(Reported("first_app_open"), SizeIs(1));
    EXPECT_THAT(Reported("use_with_no_current_user"), SizeIs(1));
}

TEST_F(HomeScene, StartsWhatGoesOnForTheWholeRunOnce) {
    OpenAs("ada");
    EXPECT_TRUE(GameDataStore::instance().isHomeUISceneInitialized);
    EXPECT_EQ(Reported("log_in").at(0)["user_id"], "ada");
    EXPECT_THAT(Reported("crash_detection"), SizeIs(1));
    // A second visit in the same run: the crash detection stays at one report, while the login is
    // reported again.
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
    // Featured games come first in their fixed order. Skipnik stands between these two there, but
    // has no tile here.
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
    // Makes sure that the list has really scrolled; otherwise the later comparison of places would
    // hold even if nothing were restored.
    EXPECT_GT(place.y, 100);
    input.Tap(Key::Return);
    input.Tap(Key::Return); // twice is no more than once
    Step(0.05f);
    EXPECT_TRUE(Front<SceneTransitionView>());
    // Escape comes too late here: the transition goes on and the game opens.
    Press(Key::Escape);
    EXPECT_EQ(ActiveScene().name, selected);
    EXPECT_EQ(Reported("transit_to_game_scene").at(0)["scene_name"], selected);

    Open();
    Step(1);
    EXPECT_EQ(home().scrollRect->content->anchoredPosition(), place);
    EXPECT_EQ(SelectedObject()->name, selected);

    CurrentUserId() = "someone else"; // who has another order
    Open();
    Step(1);
    // The selection follows the game and not its position. The scroll place isn't compared, since
    // the tile may now be in another row.
    EXPECT_EQ(SelectedObject()->name, selected);
}

TEST_F(HomeScene, ItsCoinsAreAmongWhatKeysReach) {
    OpenAs("ada");
    const ProgressMeterBar& coins = ProgressMeterBar::StandardTemplate().Instantiate(home().object());
    Step(0.1f);
    // The tap makes the coins the starting point of the next arrow key: Right leads to the
    // settings, Down to the second tile.
    input.Tap(coins.object());
    Press(Key::Right);
    EXPECT_EQ(SelectedObject()->name, "Settings");
    input.Tap(coins.object());
    Press(Key::Down);
    EXPECT_EQ(SelectedObject()->name, "LaserDodge");
}

TEST_F(HomeScene, DeletesTheVideosThatNobodyKeeps) {
    // The file name is the session's id with a suffix, so the clean-up has to find it from local_A
    // alone.
    const auto video = world.dataFolder.Write("cache/Sessions/Temp/local_A_720p.mp4", "seen in the summary");
    UnkeptSessions::Current().Add("local_A");
    Open();
    EXPECT_FALSE(std::filesystem::exists(video));
}

TEST_F(HomeScene, StaysUsableIfAGameCannotBeLoaded) {
    OpenAs("ada");
    // Two ways to fail before any scene loads: a name that nobody registered, and one that is
    // blank. Each has its own message.
    TileOf(GameId::Reaction)->gameSceneName = "Nowhere";
    TileOf(GameId::LaserDodge)->gameSceneName = " ";
    // Drops earlier errors, so that the checks below see only those of the key presses.
    world.TakeErrors();
    Press(Key::Return);
    Step(0.3f);
    EXPECT_THAT(world.TakeErrors(), Contains("There is no scene Nowhere"));
    Press(Key::Right);
    Press(Key::Return);
    EXPECT_THAT(
        world.TakeErrors(), Contains("Unable to open game LaserDodge: gameSceneName is not defined."));

    // The third failure comes later, while the scene is being built, and has to lead back to a
    // usable home view.
    world.scenes.Register("Broken", [](SceneObject&) { throw std::runtime_error("broken"); });
    TileOf(GameId::LaserDodge)->gameSceneName = "Broken";
    Press(Key::Return);
    Step(0.5f);
    EXPECT_THAT(world.TakeErrors(), Contains("broken"));
    EXPECT_TRUE(Front<HomeView>());
    Press(Key::Return);
    // The pressed tile had been given the name Broken, yet its game opens, so the tiles must have
    // been made anew from their templates.
    EXPECT_EQ(ActiveScene().name, "LaserDodge");
}

TEST_F(HomeScene, DownloadsAGameBeforeItOpens) {
    const TestPackages packages({{"SlapFish", "a fish"}});
    OpenAs("ada");
    home().ToggleMetadata();
    const Ref<GameTile> tile = TileOf(GameId::SlapFish);
    // The names differ only in case. With false nothing matches, with true the tile is found and
    // its download starts.
    home().PressTile("slapfish", false);
    Step(0.1f);
    EXPECT_FALSE(tile->addressableUIContainer->isDownloading()); // nobody has that name
    home().PressTile("slapfish", true);
    Step(0.05f);
    home().PressTile(TileOf(GameId::Kungfu)); // meanwhile the player has chosen another one
    Step(0.5f);
    // SlapFish was chosen first, but its download must not pull the player out of the game chosen
    // later.
    EXPECT_EQ(ActiveScene().name, "Kungfu");

    Open();
    // The download gets to its end although the home scene was left in between.
    EXPECT_TRUE(world.StepUntil([] { return Packages().MissingBytes("SlapFish") == 0; }));
    const Ref<GameTile> downloaded = TileOf(GameId::SlapFish);
    downloaded->UpdateMetadataSectionButtons();
    // Brings the tile into view, so that its delete button can be pressed.
    home().scrollRect->ScrollTo(UIRectangle::On(downloaded->object()), 0, 0);
    Step(0.05f);
    Press(*downloaded->deleteButton);
    ASSERT_TRUE(Front<AlertDialogView>());
    Press(*Front<AlertDialogView>()->rightButton);
    // Bytes count as missing as soon as the first part is gone, so this can be true before the
    // deletion has ended.
    EXPECT_TRUE(world.StepUntil([] { return Packages().MissingBytes("SlapFish") > 0; }));
    WaitForWorkers(); // one of them is still deleting
    Step(0.3f);
    EXPECT_TRUE(Front<HomeView>());
    EXPECT_TRUE(downloaded->downloadButton->object().IsActive());
}

TEST_F(HomeScene, LetsKeysReachEveryTileAndItsButtons) {
    const TestPackages packages({{"SlapFish", "a fish"}});
    OpenAs("ada");
    // Serves as a starting point outside the tiles, from which both arrows must find the first
    // one.
    SceneObject& mark = *home().object().FindNamed("Mark"); // which only the pointer reaches
    for (const Key arrow : {Key::Right, Key::Down}) {
        Select(mark);
        Press(arrow);
        EXPECT_EQ(SelectedObject()->name, TileNames()[0]);
    }
    Press(Key::Up);
    EXPECT_EQ(SelectedObject()->name, "Settings");
    Press(Key::Right);
    Press(Key::Return); // shows the details

    for (const Ref<GameTile>& tile : home().tiles) {
        // Right goes through the tiles in their order and on into the next row. Each must also
        // have been scrolled into view by then.
        Press(Key::Right);
        ASSERT_EQ(SelectedObject(), Ref<SceneObject>(tile->button->object()));
        EXPECT_TRUE(
            home().scrollRect->rectangle().ContainsScreenPoint(tile->button->rectangle().screenCenter()));
        if (tile != TileOf(GameId::SlapFish))
            continue;
        // The download button lies between this tile and the row below, so Down stops there first
        // and Up returns to the tile.
        Press(Key::Down);
        EXPECT_EQ(SelectedObject()->name, "Download");
        Press(Key::Up);
        EXPECT_EQ(SelectedObject()->name, "SlapFish");
    }
    Press(Key::Up);
    // Nine tiles stand in rows of three: from the last, at index 8, Up leads to 8 - 3 = 5.
    EXPECT_EQ(SelectedObject()->name, TileNames()[5]); // in the same column
}

TEST_F(HomeSceneTest, ScrollsByKeysToALastRowThatIsNotFull) {
    std::vector<Template<GameTile>> tiles;
    // Nineteen tiles fill six rows of three and leave one alone in the seventh. Two steps to the
    // right reach the third column, where that row has no tile, so the way down must end in
    // another column, at index 18.
    for (int id = 20; id < 39; ++id)
        tiles.push_back(PlainTile(GameId(id)));
    Register(tiles);
    OpenAs("ada");
    for (const Key key :
        {Key::Right, Key::Right, Key::Down, Key::Down, Key::Down, Key::Down, Key::Down, Key::Down, Key::Down})
        input.Tap(key);
    Step(0.5f);
    const Button& last = *home().tiles.at(18)->button;
    EXPECT_EQ(SelectedObject()->name, last.object().name);
    EXPECT_GT(last.rectangle().worldCorners()[0].y, 0); // all of it is seen
}

TEST_F(HomeScene, LetsOnlyDevelopersIntoTheirScene) {
    OpenAs("ada");
    Press(Key::D);
    EXPECT_FALSE(manager().openedDevScene);

    // From here on the key D is obeyed. At first the scene isn't registered, and the failed
    // attempt must leave openedDevScene false so that the next one can work.
    Utils::build().isProduction = false;
    world.TakeErrors();
    Press(Key::D);
    EXPECT_THAT(world.TakeErrors(), Contains("There is no scene ParseDevScene"));
    EXPECT_FALSE(manager().openedDevScene);

    world.scenes.Register("ParseDevScene", [](SceneObject& scene) { scene.Add<DevScene>(); });
    // Moves off the first tile, so that the selection checked after the return is one that had to
    // be kept.
    Press(Key::Right);
    Press(Key::D);
    EXPECT_EQ(ActiveScene().name, "ParseDevScene");
    Press(Key::Return); // reaches no tile
    // Two fingers that touch and lift together close the developer scene.
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        for (const int finger : {0, 1})
            input.Touch(finger, phase, {1, 1});
        Step(0.05f);
    }
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");
    EXPECT_EQ(SelectedObject()->name, "LaserDodge");

    // Closing overtakes the loading: no DevScene may turn up afterwards, and the home scene must
    // be active again.
    Forget(manager().OpenDevScene());
    Forget(manager().CloseDevScene()); // while it loads
    Step(0.3f);
    EXPECT_FALSE(world.scenes.root().FindInChildren<DevScene>());
    EXPECT_TRUE(home().object().IsActiveInScene());
}

TEST_F(HomeScene, FollowsLinks) {
    DeepLinkManager& links = ActiveScene().Add("Links").Add<DeepLinkManager>();
    // Open loads the scene anew, which would otherwise destroy the links together with their
    // waiting metadata.
    world.scenes.KeepThroughLoads(links.object());
    Step(0.05f);
    const auto open = [&](const char* scene) {
        links.branchMetadata.Set(DeepLinkManager::Metadata {{"zu_game_scene", scene}});
        Step(0.5f);
    };
    Open();
    // Arrives before the player is onboarded, so it is neither followed nor dropped. The lower
    // case still has to find LaserDodge later.
    open("laserdodge");
    EXPECT_TRUE(Front<OnboardingView>());
    EXPECT_TRUE(links.branchMetadata.value()); // has to wait
    // Takes the place of going through the introduction; the next Open then follows the waiting
    // link and clears it.
    Settings().SetInteger("isOnboarded", 1);
    Open();
    Step(0.5f);
    EXPECT_EQ(ActiveScene().name, "LaserDodge");
    EXPECT_FALSE(links.branchMetadata.value());

    Open();
    // No game has this name. The link is dropped, since keeping it would have it tried again at
    // each visit.
    open("elsewhere");
    EXPECT_TRUE(Front<HomeView>());
    EXPECT_FALSE(links.branchMetadata.value());
}
