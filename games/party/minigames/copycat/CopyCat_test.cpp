/*
 * Plays whole rounds with given bodies and checks the percentages, the points and the end of the
 * game. PlayWith sets up a game with one known pose, and RunToTheVerdict steps to the moment when
 * the first polaroid appears, from which the tests time their checks.
 */
#include "games/party/minigames/copycat/CopyCat.h"

#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"
#include "gameframework/kit/hud/TimeController.h"
#include "gameframework/toys/ToyPose.h"
#include "games/party/minigames/copycat/CopyCatGameConfig.h"
#include "games/party/minigames/copycat/CopyCatGameRule.h"
#include "games/party/minigames/copycat/CopyCatRoundConfig.h"
#include "games/party/minigames/copycat/CopyCatStage.h"
#include "games/party/minigames/copycat/PhotoCapturedEffect.h"
#include "games/party/testing/MinigameTest.h"
#include "pose/body/Pose.h"

#include <gmock/gmock.h>

#include <array>
#include <memory>

namespace Bomblin::CopyCat {

class CopyCatTest : public MinigameTest {
protected:
    // With one lopsided pose, which the right player holds mirrored.
    void PlayWith(const CopyCatGameConfig& config) {
        Load(Describe());
        CopyCatGameRule& rule = *Find<CopyCatGameRule>();
        // Rule and stage each hold a config, so both must get this one: the rule reads how the
        // game ends, the stage the lowest percentage.
        rule.gameConfig = rule.stage->config = std::make_shared<CopyCatGameConfig>(config);
        const CopyCatRoundConfig round = RoundOf("cat-zigzag", {{90, 4}, {90, 176}, {23, 19}, {23, 19}});
        rule.stage->levels = {{{round}}};
        rule.stage->showDebugComponents = true;
        // Shrinks the mirrored target and moves it to the right player's place, so the pose agrees
        // in shape but not in size or position. The shoulder at x -7.5 lands at 0.89 - 0.15 =
        // 0.74.
        for (int node = 0; node < Pose::nodeNumber; ++node)
            (*bodies[1])[node] = glm::vec2(0.89f, 1.3f) + 0.02f * round.poseConfigs[1].nodePositions[node];
        Start();
    }

    void RunToTheVerdict() {
        // Waits until the polaroids of an earlier round are gone, or the last step would find
        // those at once.
        ASSERT_TRUE(RunUntil([] { return !Find<PhotoCapturedEffect>(); }, 5));
        ASSERT_TRUE(RunUntil([] { return Find<CopyCatStage>()->shownRound(); }, 1));
        ASSERT_TRUE(RunUntil([] { return !Find<CopyCatStage>()->shownRound(); }, 6));
        ASSERT_TRUE(world.StepUntil([] { return bool(Find<PhotoCapturedEffect>()); }));
    }

    static int Percentage(int playerIndex) {
        return std::stoi(FindAll<PhotoCapturedEffect>().at(playerIndex)->textMesh->text());
    }
};

TEST_F(CopyCatTest, TheNearerPoseWinsEachRoundUntilItHasMostOfThem) {
    bodies[0].reset();
    PlayWith({.endGameByRounds = true, .bestOfNRounds = 3});
    RunToTheVerdict();
    // The second polaroid follows the first after 0.4 seconds, and the point 1 second later: at
    // 1.3 seconds there is none yet, at 1.5 there is.
    Run(1.3f);
    EXPECT_THAT(Percentage(0), testing::AllOf(testing::Ge(55), testing::Le(64)));
    EXPECT_GE(Percentage(1), 95);
    EXPECT_EQ(Scores(), (std::array {0, 0}));
    Run(0.2f);
    EXPECT_EQ(Scores(), (std::array {0, 1}));

    bodies = {Standing(-0.89f), std::nullopt}; // who is away is judged as last seen
    RunToTheVerdict();
    Run(1.5f);
    EXPECT_EQ(Scores(), (std::array {0, 2}));
    // The second point ends the game, as 2 * 2 reaches 3 where 2 * 1 did not. A game by rounds
    // starts no timer.
    EXPECT_FALSE(core().IsPlaying() || Find<TimeController>());
}

TEST_F(CopyCatTest, ATieGivesNoPointAndTheLastPoseMayEndTheGame) {
    PlayWith({.endGameWhenPosesExhausted = true});
    // The same body gives both players the same score, high enough that the random lowest
    // percentage can't break the tie.
    bodies[0] = bodies[1];
    RunToTheVerdict();
    Run(3.5f);
    for (const Ref<PhotoCapturedEffect>& polaroid : FindAll<PhotoCapturedEffect>())
        EXPECT_EQ(polaroid->textMesh->color, polaroid->winnerTextColor);
    // The only pose is used up by now, but the game goes on until the verdict is cleared.
    EXPECT_TRUE(core().IsPlaying());
    Run(1.2f);
    EXPECT_FALSE(core().IsPlaying());
    EXPECT_EQ(Scores(), (std::array {0, 0}));
}

TEST_F(CopyCatTest, NobodyWinsByStandingStill) {
    Play(Describe());
    RunToTheVerdict();
    Run(1.5f);
    EXPECT_EQ(Percentage(0), Percentage(1));
    EXPECT_EQ(Scores(), (std::array {0, 0}));
}

TEST_F(CopyCatTest, AVerdictEndsWithTheGame) {
    PlayWith({});
    RunToTheVerdict();
    core().EnterEnding();
    // Long enough for the second polaroid and the point, had the verdict gone on.
    Run(2);
    EXPECT_EQ(FindAll<PhotoCapturedEffect>().size(), 1u);
    EXPECT_EQ(Scores(), (std::array {0, 0}));
}

} // namespace Bomblin::CopyCat
