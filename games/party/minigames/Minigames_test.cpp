/*
 * Plays each minigame of the list with two demo players, one idle and one good, and compares the
 * final scores with the one saved session. A second test runs a demo scene in which both players
 * have to score. Minigames() supplies the parameters, so a new entry is tested without a change
 * here.
 */
#include "games/party/minigames/Minigames.h"

#include "engine/core/Threads.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "gameframework/demo/DemoSkill.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/party/JambooParty.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/Players.h"
#include "games/party/testing/MinigameTest.h"
#include "games/party/testing/TestPoseFeed.h"
#include "pose/networks/MlProcessorUtils.h"

#include <gtest/gtest.h>

#include <array>

namespace Bomblin {

// GoogleTest finds this through the argument's type and prints the name in its messages instead of
// raw bytes.
static void PrintTo(const Minigame& minigame, std::ostream* stream) { *stream << minigame.sceneName(); }

class EveryMinigame : public MinigameTest, public testing::WithParamInterface<Minigame> {};

// The first 20 seconds, with poses straight from the drawn players.
TEST_P(EveryMinigame, IsWonByWhoPlaysAndSavedOnce) {
    Load(GetParam());
    GetParam().AddDemoPlayers(ActiveScene());
    FindAll<DemoPlayerBase>().at(0)->ownSkill = DemoSkill::StandingStill();
    FindAll<DemoPlayerBase>().at(1)->ownSkill = DemoSkill::Good();
    // A game may reach its ending by itself. If not, the loop stops at 20 game seconds and
    // EnterEnding is what ends it.
    while (core().state().value() < PartyGameCore::GameState::Ending && Now().gameSeconds() < 20) {
        StepWithDrawnPoses();
        WaitForWorkers();
    }
    core().EnterEnding();
    // A copy from the moment of the ending, so that points added afterwards show up as a
    // difference.
    const std::array scores = Scores();
    RunToTheEnd();

    EXPECT_LT(scores[0], scores[1]);
    EXPECT_EQ(Scores(), scores) << "after the end";
    ASSERT_TRUE(world.StepUntil([&] { return !backend.sessions().empty(); }));
    ASSERT_EQ(backend.sessions().size(), 1u);
    EXPECT_EQ(backend.sessions()[0].gameId, GameIdMethods::StringValue(GetParam().id));
    EXPECT_EQ(backend.sessions()[0].leftScore, scores[0]);
    EXPECT_EQ(backend.sessions()[0].rightScore, scores[1]);
}

INSTANTIATE_TEST_SUITE_P(Party, EveryMinigame, testing::ValuesIn(Minigames()),
    [](const testing::TestParamInfo<Minigame>& info) { return info.param.sceneName(); });

class MinigameDemo : public TestGameScene {
protected:
    MinigameDemo() : TestGameScene(AddJambooParty) { MlProcessorUtils::settings().networkThreads = 1; }
};

TEST_F(MinigameDemo, BothPlayersScoreThroughTheNetwork) {
    Load("SlapFishDemo");
    std::array<bool, playerCount> hasScored {};
    EXPECT_TRUE(person.WaitAtMost(7, [&] {
        // A player counts once their score has been above 0, even if it falls again, so the two
        // need not be ahead of 0 at the same moment.
        for (const int playerIndex : bothPlayers)
            hasScored[playerIndex] |= Find<PartyGameCore>()->scores()[playerIndex] > 0;
        return hasScored[0] && hasScored[1];
    }));
}

} // namespace Bomblin
