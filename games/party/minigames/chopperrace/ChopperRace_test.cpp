/*
 * Plays the whole minigame with simulated bodies or raised detections, and checks lift, steering,
 * scores and the ways a race ends. Flap and MoveHandsUpAndDown act for the left player, the first
 * by raising readings directly and the second by moving the hands. TiltHead acts for the right
 * player.
 */
#include "games/party/minigames/chopperrace/ChopperRace.h"

#include "gameframework/kit/hud/TimeController.h"
#include "games/party/core/Players.h"
#include "games/party/minigames/chopperrace/ChopperBehavior.h"
#include "games/party/minigames/chopperrace/ChopperRaceGameRule.h"
#include "games/party/testing/MinigameTest.h"
#include "pose/body/Pose.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <numbers>

namespace Bomblin::ChopperRace {

class ChopperRaceTest : public MinigameTest {
protected:
    ChopperRaceTest() { Play(Describe()); }

    static ChopperBehavior& chopper(int playerIndex) {
        return *Find<ChopperRaceGameRule>()->choppers[playerIndex];
    }

    // The left player, who is not seen otherwise.
    void Flap(float energy, float seconds) {
        constexpr int posesPerSecond = 30;
        // Takes the body away, so that the energies raised below are the ones that count.
        bodies[0].reset();
        for (int posesLeft = int(seconds * posesPerSecond); posesLeft > 0; --posesLeft) {
            Find<ChopperRaceGameRule>()->crazyMotionDetectors[0]->captureDetection.Raise({energy, energy});
            Run(1.f / posesPerSecond);
        }
    }

    void MoveHandsUpAndDown(int seconds) {
        constexpr float flapsPerSecond = 2.2f;
        for (int frame = 0; frame < 60 * seconds; ++frame) {
            const float time = float(frame) / 60;
            const float height = 1 + 0.12f * std::sin(2 * std::numbers::pi_v<float> * flapsPerSecond * time);
            PutHand(0, CustomLabel::Key::LeftHand, {-0.6f, height});
            PutHand(0, CustomLabel::Key::RightHand, {-1.2f, height});
            Run(1 / 60.f);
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
    // These two calls bound the climb from both sides: six seconds must not reach the top even at
    // this energy, but eleven must.
    Flap(50, 6);
    EXPECT_TRUE(core().IsPlaying());
    Flap(50, 5);
    EXPECT_FALSE(core().IsPlaying());
    EXPECT_EQ(Scores(), (std::array {100, 0}));
}

TEST_F(ChopperRaceTest, ASlowCameraNeitherLiftsNorHoldsDown) {
    const auto heightAfterFlapping = [this](int framesApart) {
        framesPerPose = framesApart;
        // Each run starts at rest from the same place, or speed and height left from the run
        // before would count too.
        chopper(0).body->Stop();
        chopper(0).transform().SetPosition({-0.9f, 0.5f, 0});
        MoveHandsUpAndDown(5);
        return chopper(0).transform().position().y;
    };
    // MoveHandsUpAndDown runs 60 frames a second, so 2 frames apart means 30 poses a second, the
    // rate that needs no correction. Then 3, 4 and 6 apart mean 20, 15 and 10.
    const float usual = heightAfterFlapping(2);
    EXPECT_GT(usual, 0.9f);
    for (const int framesApart : {3, 4, 6})
        EXPECT_NEAR(heightAfterFlapping(framesApart), usual, 0.08f) << framesApart;
}

TEST_F(ChopperRaceTest, TheBestHeightCountsWhenTheTimeIsUp) {
    Flap(1, 1.5f);
    const int reached = Scores()[0];
    ASSERT_GT(reached, 8);
    Run(5); // an old reading lifts nothing
    EXPECT_EQ(Scores()[0], 0);
    Find<TimeController>()->StartTimer(0);
    // The best may exceed what was read, for the chopper can rise a little further after the last
    // flap.
    EXPECT_GE(Scores()[0], reached);
    EXPECT_FALSE(core().IsPlaying());
}

TEST_F(ChopperRaceTest, TheTimeOfAStoppedRaceChangesNoScore) {
    Flap(1, 1.5f);
    Run(5);
    // Ends the race without EndWithBestHeights, so the current height stands. The timer running
    // out afterwards must not bring in the best one.
    core().EnterEnding();
    Find<TimeController>()->StartTimer(0);
    EXPECT_EQ(Scores()[0], 0);
}

TEST_F(ChopperRaceTest, TheHeadTiltsAChopperUpToItsLimitAndBack) {
    TiltHead(0.015f, 1);
    EXPECT_EQ(chopper(1).transform().angle(), 0);
    // Three seconds are enough to run into the limit of 30 degrees. Turning back at 25 degrees a
    // second then leaves 30 - 25 = 5 after one second.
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
        // On the second pass this shows that one chopper below the picture does not end the race.
        EXPECT_TRUE(core().IsPlaying());
        chopper(playerIndex).transform().SetPosition({SideOf(playerIndex), -0.01f, 0});
        Run(0.1f);
    }
    EXPECT_FALSE(core().IsPlaying());
}

} // namespace Bomblin::ChopperRace
