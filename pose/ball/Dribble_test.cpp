/*
 * Feeds a dribble engine with made-up sightings of one ball and checks when it reports a dribble
 * and of which kind. MakeEngine has to come first, as it creates the engine and flow 7, which See
 * fills with one sighting per call before the engine looks at it. Reports land in dribbles through
 * a subscription. Rows grow downwards, so a larger y is a lower ball.
 */
#include "engine/testing/TestWorld.h"
#include "pose/ball/DribbleDetectionEngine.h"
#include "pose/ball/DribbleDetectionUtils.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

using namespace DribbleDetectionUtils;

// A ball of 20 pixels, seen every 0.1 seconds.
class DribbleTest : public testing::Test {
protected:
    void MakeEngine(const DribbleDetectionConfig* config) {
        engine = std::make_unique<DribbleDetectionEngine>(config);
        engine->captureDribble.Subscribe(
            owner, [this](const Dribble& dribble) { dribbles.push_back(dribble); });
        flows = {{7, std::make_shared<ObjectFlow>(7)}};
        dribbles.clear();
    }

    // Gives how many dribbles there are then.
    std::size_t See(double y, double x = 100) {
        frameTime += 0.1;
        ObjectTrackingUtils::AddNewItemIntoFlow({cv::Rect2d(x - 10, y - 10, 20, 20)}, *flows[7], frameTime);
        PoseDetection detection;
        if (player)
            detection.playerPoseByPlayerIndex = {PlayerPose {player, frameTime, 0}};
        // The sighting has to be in the flow already: a player is attached only to a newest item
        // with exactly this frameTime.
        flows[7]->AttachPlayerInfoIfPossible(frameTime, detection);
        engine->Process(flows, frameTime);
        return dribbles.size();
    }

    TestWorld world;
    DribbleDetectionConfig config;
    std::unique_ptr<DribbleDetectionEngine> engine;
    ObjectFlows flows;
    std::shared_ptr<Pose> player;
    std::vector<Dribble> dribbles;
    double frameTime = 0;
    // Declared last and so destroyed first, before the engine and the dribbles that the callback
    // writes to.
    Lifetime owner;
};

TEST_F(DribbleTest, IsDoneWhenTheBallFallsAgain) {
    MakeEngine(&config);
    EXPECT_THAT(engine->DebugLines(), testing::ElementsAre("dribble: [0] None"));
    for (const double y : {50, 40, 60, 80, 70, 50})
        EXPECT_EQ(See(y), 0u);
    // The ball is lowest at 0.4, in row 80, and the new fall to row 60 at 0.7 ends the dribble.
    // Its five items are those from 0.2 to 0.6, between prevItem and nextItem.
    EXPECT_EQ(See(60), 1u);
    EXPECT_EQ(dribbles[0].items.size(), 5u); // back to where it came up before
    EXPECT_NEAR(dribbles[0].startGoingUpTime, 0.4, 1e-9);
    EXPECT_EQ(dribbles[0].prevItem->frameTime, 0.1);
    EXPECT_EQ(dribbles[0].nextItem->frameTime, frameTime);
    EXPECT_EQ(dribbles[0].avgBallSize, 20);

    // Or after half a second, if it doesn't.
    EXPECT_EQ(See(40), 1u);
    // The ball was low at 0.7 and stays in row 40 from 0.8 on; the dribble is counted at 1.3, and
    // only once.
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(See(40), 1u);
    EXPECT_EQ(See(40), 2u);
    EXPECT_EQ(See(40), 2u);
    EXPECT_THAT(engine->DebugLines(), testing::ElementsAre("dribble: [2] unknown"));

    // One whose ball is lost never happened.
    See(60), See(40);
    flows.clear();
    engine->Process(flows, frameTime += 0.1);
    EXPECT_EQ(dribbles.size(), 2u);
}

TEST_F(DribbleTest, OnlyWhatFellCanBounce) {
    MakeEngine(&config);
    for (const double y : {80, 80, 60, 40, 40, 41, 40, 41})
        See(y);
    EXPECT_TRUE(dribbles.empty());
}

TEST_F(DribbleTest, TheBallHasToComeBelowTheKnees) {
    player = StandingPose({100, 20}, 1); // the knees are in row 63
    // The lower edge is 10 pixels below the centre: at 52 it ends in row 62, short of the knees,
    // and at 53 it reaches row 63.
    for (const auto& [floor, count] : {std::pair(52, 0u), std::pair(53, 1u)}) {
        MakeEngine(nullptr);
        for (const int y : {30, floor, 30, 40})
            See(y);
        EXPECT_EQ(dribbles.size(), count) << floor;
    }
    config.shouldIgnoreKneeHeight = true;
    MakeEngine(&config);
    for (const int y : {30, 50, 30, 40})
        See(y);
    EXPECT_EQ(dribbles.size(), 1u);
}

TEST_F(DribbleTest, TheHandAtTheBallTellsTheKind) {
    player = StandingPose({100, 20}, 1); // the wrists are at 92 and 108, the left one on the right
    player->nodes[Pose::kLeftWristNodeIndex].x = 140;
    player->nodes[Pose::kRightWristNodeIndex].x = 60;
    const auto dribble = [&](double fallX, double riseX) {
        MakeEngine(&config);
        See(45, fallX), See(60, fallX), See(45, riseX), See(50, riseX);
        return dribbles.at(0).type;
    };
    config.reverseLeftRight = false;
    EXPECT_EQ(dribble(140, 140), DribbleType::Left);
    EXPECT_EQ(dribble(60, 60), DribbleType::Right);
    config.reverseLeftRight = true;
    EXPECT_EQ(dribble(140, 140), DribbleType::Right);

    // Nobody's hand is nobody's hand, in a mirror, too.
    player = nullptr;
    // reverseLeftRight is still true here; the -1 for an unknown hand must come through the swap
    // unchanged.
    EXPECT_EQ(dribble(140, 140), DribbleType::Unknown);
    EXPECT_EQ(dribbles[0].leftDroppingProb, -1);
}

TEST(DribbleDetectionUtils, TellsHandsAndCrossovers) {
    using enum DribbleType;
    struct Case {
        double leftDropping, leftGoingUp, speed;
        DribbleType type;
    };
    // A clear change of hand makes a crossover, and so does a fast move sideways, even with both
    // hands unknown at -2.6; negative speed is left to right. At speed 1, 0.5 gives Left with 0.9
    // and Right with 0.4.
    for (const Case& c : {Case {0.8, 0.2, 0, LeftToRightCrossover}, {0.2, 0.8, 0, RightToLeftCrossover},
             {0.5, 0.9, -3, LeftToRightCrossover}, {0.5, 0.9, 3, RightToLeftCrossover}, {0.5, 0.9, 1, Left},
             {0.5, 0.4, 1, Right}, {-1, -1, 0, Unknown}, {-1, 0.9, 0, Unknown},
             {-1, -1, -2.6, LeftToRightCrossover}})
        EXPECT_EQ(ComputeDribbleType(c.leftDropping, c.leftGoingUp, c.speed), c.type)
            << c.leftDropping << " " << c.leftGoingUp << " " << c.speed;
}
