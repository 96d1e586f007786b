#include "games/party/minigames/chopperrace/ChopperRace.h"

#include "gameframework/kit/hud/TimeController.h"
#include "games/party/core/Players.h"
#include "games/party/minigames/chopperrace/ChopperBehavior.h"
#include "games/party/minigames/chopperrace/ChopperRaceGameRule.h"
#include "games/party/testing/MinigameTest.h"
#include "pose/body/Pose.h"

#include <gtest/gtest.h>

#include <array>

namespace Bomblin::ChopperRace {

class ChopperRaceTest : public MinigameTest {
protected:
    ChopperRaceTest() { Play(Describe()); }

    static ChopperBehavior& chopper(int playerIndex) {
        return *Find<ChopperRaceGameRule>()->choppers[playerIndex];
    }

    // The left player, who is not seen otherwise. The fewer the poses, the further each is from the last.
    void Flap(float energyAt30Poses, float seconds, int posesPerSecond = 30) {
        bodies[0].reset();
        const float energy = energyAt30Poses * 30 / float(posesPerSecond);
        for (int posesLeft = int(seconds * float(posesPerSecond)); posesLeft > 0; --posesLeft) {
            Find<ChopperRaceGameRule>()->crazyMotionDetectors[0]->captureDetection.Raise({energy, energy});
            Run(1 / float(posesPerSecond));
        }
    }

    void TiltHead(float aside, float seconds) {
        bodies[1] = Standing(0.89f);
        (*bodies[1])[Pose::kNoseNodeIndex].x += aside;
        Run(seconds);
    }
};

TEST_F(ChopperRaceTest, WildFlappingReachesTheTopAtALimitedSpeed) {
    Flap(0.3f, 1);
    EXPECT_EQ(Scores(), (std::array {0, 0}));
    Flap(50, 6);
    EXPECT_TRUE(core().IsPlaying());
    Flap(50, 5);
    EXPECT_FALSE(core().IsPlaying());
    EXPECT_EQ(Scores(), (std::array {100, 0}));
}

TEST_F(ChopperRaceTest, ASlowCameraNeitherLiftsNorHoldsDown) {
    const auto heightAfterFlapping = [this](int posesPerSecond) {
        chopper(0).body->Stop();
        chopper(0).transform().SetPosition({-0.9f, 0.5f, 0});
        Flap(0.7f, 5, posesPerSecond);
        return chopper(0).transform().position().y;
    };
    const float usual = heightAfterFlapping(30);
    EXPECT_GT(usual, 1);
    for (const int posesPerSecond : {20, 15, 10})
        EXPECT_NEAR(heightAfterFlapping(posesPerSecond), usual, 0.05f) << posesPerSecond;
}

TEST_F(ChopperRaceTest, TheBestHeightCountsWhenTheTimeIsUp) {
    Flap(1, 1.5f);
    const int reached = Scores()[0];
    ASSERT_GT(reached, 8);
    Run(5); // an old reading lifts nothing
    EXPECT_EQ(Scores()[0], 0);
    Find<TimeController>()->StartTimer(0);
    EXPECT_GE(Scores()[0], reached);
    EXPECT_FALSE(core().IsPlaying());
}

TEST_F(ChopperRaceTest, TheHeadTiltsAChopperUpToItsLimitAndBack) {
    TiltHead(0.015f, 1);
    EXPECT_EQ(chopper(1).transform().angle(), 0);
    TiltHead(-0.15f, 3);
    EXPECT_NEAR(chopper(1).transform().angle(), 30, 0.6f);
    TiltHead(0.15f, 1);
    EXPECT_NEAR(chopper(1).transform().angle(), 5, 2);
}

TEST_F(ChopperRaceTest, ChoppersThatLeaveThePictureStayOut) {
    chopper(0).transform().SetPosition({-1.96f, 1, 0});
    Flap(1, 1);
    EXPECT_NEAR(chopper(0).transform().position().y, 1, 0.01f);

    for (const int playerIndex : bothPlayers) {
        EXPECT_TRUE(core().IsPlaying());
        chopper(playerIndex).transform().SetPosition({SideOf(playerIndex), -0.01f, 0});
        Run(0.1f);
    }
    EXPECT_FALSE(core().IsPlaying());
}

} // namespace Bomblin::ChopperRace
