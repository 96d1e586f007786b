/*
 * Opens the game of each tile, plays it for a moment and goes home, twice over, to show that a
 * visit leaves nothing behind that hinders the next. The games' scene names are the test's
 * parameters, and a table holds the steps for those that need more than the usual keys. A second
 * test compares the keys of the texts in all languages.
 */
#include "app/AllScenes.h"
#include "engine/text/Localization.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "gameframework/testing/TestGameScene.h"
#include "pose/CvDetectionManager.h"

// Runs while the tests are being registered, before there is a fixture, and therefore makes a
// World of its own.
static std::vector<std::string> ScenesOfAllTiles() {
    const World world(ClockSource::Frames);
    std::vector<Template<GameTile>> tiles = AllGames().tiles();
    std::vector<std::string> scenes;
    for (Template<GameTile>& tile : tiles)
        scenes.push_back(tile.prototype().gameSceneName);
    return scenes;
}

using Step = std::variant<std::string_view, Key>;
constexpr Step skipsTheSetup = "Skip";

// For the games that Return and S do not start.
struct WayIn {
    std::vector<Step> beforeTheCamera; // buttons to tap, and keys for what comes only at the first visit
    std::vector<Key> keys;
};
// For "BunnyHop", four buttons are tapped on the way to the camera, then P and Up are pressed in
// front of it. A scene that is not listed gets no extra steps and the key S.
static const std::map<std::string, WayIn> ownWaysIn {
    {"BunnyHop", {{"Play", "Skip", "Level 1", "PlayLevel"}, {Key::P, Key::Up}}},
    {"Starbloop", {{}, {Key::Space, Key::Space}}},
    {"Skipnik", {{"1 player", "Skip", "Start"}, {Key::D}}},
    {"JambooParty", {{Key::Return, Key::Escape}, {}}}, // past its welcome and its survey
    {"VidirIrorWelcomeScreen", {{"Practice"}, {Key::S}}},
};

// Goes by what the screen offers, and fails if an error is logged on the way.
class EveryGame : public TestGameScene, public testing::WithParamInterface<std::string> {
protected:
    EveryGame() : TestGameScene([](GameCatalogue& games) { games = AllGames(); }) {
        Utils::build().isProduction = false;
        person.frameSeconds = 0.1f;
    }

    // As the home screen does it.
    void Open(const std::string& scene) {
        // A game that is not addressable falls through to the plain Load() below.
        for (Template<GameTile> tile : games.tiles())
            if (tile.prototype().gameSceneName == scene && tile.prototype().isAddressable()) {
                Forget(AddressableSceneLoader::shared().LoadSceneAsync(scene, LoadMode::Single));
                ASSERT_TRUE(person.WaitUntil([&] { return ActiveScene().name == scene; }));
                person.Wait(0.5f);
                return;
            }
        Load(scene);
    }

    // Each screen has the way forward selected, and S skips a set-up.
    bool GoToTheCamera() {
        // Stops as soon as the camera is in use; twelve presses of at most 2.5 seconds each give
        // up after about 30 seconds.
        for (int press = 0; press < 12 && !IsSeenByCamera(); ++press) {
            person.input.Tap(Key::Return);
            person.WaitAtMost(2.5f, IsSeenByCamera);
        }
        return IsSeenByCamera();
    }

    static bool IsSeenByCamera() { return bool(Find<CvDetectionManager>()); }

    void Play(const std::vector<Key>& keys) {
        for (const Key key : keys) {
            person.Wait(1.5f);
            person.input.Tap(key);
        }
        // A scene without an ARGameCore has no state of play to ask for, so it just runs for two
        // seconds.
        if (Find<ARGameCore>())
            EXPECT_TRUE(person.WaitAtMost(10, TestPerson::IsPlaying));
        person.Wait(2);
    }
};

TEST_P(EveryGame, IsOpenedPlayedStoppedAndClosedTwice) {
    const auto own = ownWaysIn.find(GetParam());
    const WayIn way = own == ownWaysIn.end() ? WayIn {{}, {Key::S}} : own->second;
    for (int visit = 0; visit < 2; ++visit) {
        Open(GetParam());
        for (const Step& step : way.beforeTheCamera) {
            person.Wait(1);
            if (visit > 0 && step == skipsTheSetup && !TestPerson::FindButton("Skip"))
                continue; // its video, which only some machines have, is not shown again
            // Buttons are tapped on both visits, but keys are pressed only on the first.
            if (const auto* button = std::get_if<std::string_view>(&step))
                ASSERT_NO_FATAL_FAILURE(person.Tap(*button));
            else if (visit == 0)
                person.input.Tap(std::get<Key>(step));
        }
        ASSERT_TRUE(GoToTheCamera());
        Play(way.keys);
        ASSERT_TRUE(person.GoHome());
    }
}

// The scene's name becomes part of the test's name, so it must be unique and consist of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(Tiles, EveryGame, testing::ValuesIn(ScenesOfAllTiles()),
    [](const testing::TestParamInfo<std::string>& scene) { return scene.param; });

TEST(EveryText, IsThereInEveryLanguage) {
    TestWorld world;
    EXPECT_THAT(Texts().locales(), testing::ElementsAre("en", "zh-Hans", "zh-Hant"));
    const std::set<std::string> english = Texts().KeysOf("en");
    // Guards against lists that agree only because they are empty.
    EXPECT_GT(english.size(), 100u);
    for (const std::string& locale : Texts().locales()) {
        std::vector<std::string> inOneOnly;
        // Finds keys that a language lacks as well as those that only it has. Both sides must be
        // sorted, which a std::set is.
        std::ranges::set_symmetric_difference(english, Texts().KeysOf(locale), std::back_inserter(inOneOnly));
        EXPECT_THAT(inOneOnly, testing::IsEmpty()) << locale;
    }
}
