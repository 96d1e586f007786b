#include "app/AllScenes.h"
#include "engine/text/Localization.h"
#include "gameframework/testing/TestGameScene.h"
#include "pose/CvDetectionManager.h"

static std::vector<std::string> ScenesOfAllTiles() {
    const World world(ClockSource::Frames);
    std::vector<Template<GameTile>> tiles = AllGames().tiles();
    std::vector<std::string> scenes;
    for (Template<GameTile>& tile : tiles)
        scenes.push_back(tile.prototype().gameSceneName);
    return scenes;
}

// Knows nothing of any game: it goes by what the screen offers, and fails if an error is logged on the way.
class EveryGame : public TestGameScene, public testing::WithParamInterface<std::string> {
protected:
    EveryGame() : TestGameScene([](GameCatalogue& games) { games = AllGames(); }) {
        Utils::build().isProduction = false;
        person.frameSeconds = 0.1f;
    }

    static bool IsAtHome() { return ActiveScene().name == "HomeUIScene"; }

    // Each screen has the way forward selected, and S skips a set-up.
    bool GoToTheCamera() {
        for (int press = 0; press < 12 && !IsSeenByCamera(); ++press) {
            person.input.Tap(Key::Return);
            person.WaitAtMost(2.5f, IsSeenByCamera);
        }
        return IsSeenByCamera();
    }

    static bool IsSeenByCamera() { return bool(Find<CvDetectionManager>()); }

    void Play() {
        for (int second = 0; second < 3 && !TestPerson::IsPlaying(); ++second) {
            person.Wait(1);
            person.input.Tap(Key::S);
        }
        person.Wait(4);
    }

    // A dialog that asks whether to leave has its yes on the right.
    bool TapWayOut() {
        for (const char* name : {"Right", "Left", "Stop", "close", "Close", "Back", "back"})
            if (const Ref<Button> button = TestPerson::FindButton(name)) {
                person.input.Tap(button->object());
                return true;
            }
        return false;
    }

    bool GoHome() {
        for (int second = 0; second < 60 && !IsAtHome(); ++second) {
            if (!TapWayOut()) // a game shows its buttons at a tap
                person.input.Tap(glm::vec2(Screen::Current().size()) * glm::vec2(0.02f, 0.4f));
            person.WaitAtMost(1, IsAtHome);
        }
        return IsAtHome();
    }
};

TEST_P(EveryGame, IsOpenedPlayedStoppedAndClosed) {
    Load(GetParam());
    ASSERT_TRUE(GoToTheCamera());
    Play();
    if (Find<ARGameCore>())
        EXPECT_FALSE(TestPerson::IsIn(ARGameCore::GameState::Initializing));
    EXPECT_TRUE(GoHome());
}

INSTANTIATE_TEST_SUITE_P(Tiles, EveryGame, testing::ValuesIn(ScenesOfAllTiles()),
    [](const testing::TestParamInfo<std::string>& scene) { return scene.param; });

TEST(EveryText, IsThereInEveryLanguage) {
    TestWorld world;
    EXPECT_THAT(Texts().locales(), testing::ElementsAre("en", "zh-Hans", "zh-Hant"));
    const std::set<std::string> english = Texts().KeysOf("en");
    EXPECT_GT(english.size(), 100u);
    for (const std::string& locale : Texts().locales()) {
        std::vector<std::string> inOneOnly;
        std::ranges::set_symmetric_difference(english, Texts().KeysOf(locale), std::back_inserter(inOneOnly));
        EXPECT_THAT(inOneOnly, testing::IsEmpty()) << locale;
    }
}
