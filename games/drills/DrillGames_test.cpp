#include "games/drills/DrillGames.h"

#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/testing/TestGameScene.h"

namespace {

struct DrillDemo : TestGameScene, testing::WithParamInterface<const char*> {
    DrillDemo() : TestGameScene(AddDrillGames) {}

    static bool HasEverybodyScored() {
        const std::vector<Ref<ScoreController>> scores = ActiveScene().FindAllInChildren<ScoreController>();
        return !scores.empty()
            && std::all_of(scores.begin(), scores.end(), [](const auto& each) { return each->score > 0; });
    }
};

// Through the camera and the real network.
TEST_P(DrillDemo, Scores) {
    Load(std::string(GetParam()) + "Demo");
    EXPECT_TRUE(person.WaitAtMost(12, HasEverybodyScored));
}

const auto nameOfGame = [](const testing::TestParamInfo<const char*>& game) { return game.param; };

INSTANTIATE_TEST_SUITE_P(Games, DrillDemo,
    testing::Values("OrderedReaction", "HighKicks", "Dribble", "DribbleDoubleTarget", "DribbleBallControl",
        "TwoPlayerReaction", "TwoPlayerOrderedReaction", "FlowSurvival", "WhackAMole", "WhackAMole2P",
        "CrossTraining", "ConeKnockout", "HoleInAWall", "LaserDodge"),
    nameOfGame);

} // namespace
