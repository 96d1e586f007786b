/*
 * Plays the demos of the drill games and expects every score in the scene to rise above zero. The
 * list of demos comes from AddDrillGames itself, less the names struck out below.
 */
#include "games/drills/DrillGames.h"

#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/testing/TestGameScene.h"

namespace {

std::vector<std::string> NamesOfDemos() {
    // Declared before the catalogue, so it is current while games are added and outlives them.
    const World world(ClockSource::Frames);
    GameCatalogue games;
    AddDrillGames(games);
    std::vector<std::string> names = games.demoNames();
    for (const char* hasOwnTest : {"ReactionDemo", "BoxingDemo", "SwordDemo"})
        std::erase(names, hasOwnTest);
    return names;
}

struct DrillDemo : TestGameScene, testing::WithParamInterface<std::string> {
    DrillDemo() : TestGameScene(AddDrillGames) {}

    static bool HasEverybodyScored() {
        const std::vector<Ref<ScoreController>> scores = ActiveScene().FindAllInChildren<ScoreController>();
        // all_of is true for an empty list, so a scene without scores has to be ruled out first.
        return !scores.empty()
            && std::all_of(scores.begin(), scores.end(), [](const auto& each) { return each->score > 0; });
    }
};

// Through the camera and the real network.
TEST_P(DrillDemo, Scores) {
    Load(GetParam());
    EXPECT_TRUE(person.WaitAtMost(12, HasEverybodyScored));
}

// The demo's name becomes the test's name, which googletest wants unique and made of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(Games, DrillDemo, testing::ValuesIn(NamesOfDemos()),
    [](const testing::TestParamInfo<std::string>& demo) { return demo.param; });

} // namespace
