#include "engine/testing/TestWorld.h"
#include "pose/body/PlayerPose.h"
#include "pose/fitness/FitnessMoveEngine.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

// A body of 10 pixels to the inch, some of whose nodes move up and down.
class FitnessMoveTest : public testing::Test {
protected:
    using Nodes = std::vector<int>;

    void Watch(FitnessMoveType type) {
        engine = std::make_unique<FitnessMoveEngine>(type, 1);
        engine->captureDetection.Subscribe(owner, [this](const FitnessMoveDetection& detection) {
            EXPECT_EQ(detection.playerIndex, 1);
            ++count;
        });
        count = 0;
    }

    // Places are in inches below where the nodes are at first; one every 0.1 seconds.
    void Move(const Nodes& nodes, const std::vector<double>& places) {
        for (const double place : places) {
            const std::shared_ptr<Pose> pose = StandingPose({500, 200}, 10);
            pose->pixelsPerInch = 10;
            for (const int node : nodes)
                pose->nodes[node].y += int(std::lround(10 * place));
            Show(pose);
        }
    }

    void Show(const std::shared_ptr<Pose>& pose) {
        frameTime += 0.1;
        const PlayerPose player {pose, frameTime, 1};
        engine->Process(frameTime, &player);
    }

    TestWorld world;
    std::unique_ptr<FitnessMoveEngine> engine;
    double frameTime = 0;
    int count = 0;
    Lifetime owner;
};

TEST_F(FitnessMoveTest, EveryMoveHasItsPattern) {
    const Nodes leftWrist {Pose::kLeftWristNodeIndex};
    const Nodes wrists {Pose::kLeftWristNodeIndex, Pose::kRightWristNodeIndex};
    const Nodes head {Pose::kNoseNodeIndex, Pose::kChestNodeIndex, Pose::kLeftShoulderNodeIndex,
        Pose::kRightShoulderNodeIndex};
    Nodes body = head;
    body.insert(body.end(), {Pose::kLeftHipNodeIndex, Pose::kRightHipNodeIndex});

    struct Case {
        FitnessMoveType type;
        Nodes nodes;
        std::vector<double> places;
    };
    for (const Case& c : {Case {FitnessMoveType::WalkWithArmSwing, leftWrist, {0, -8, 0, 0}},
             {FitnessMoveType::JumpingJacks, wrists, {0, -11, -11}},
             {FitnessMoveType::Running, body, {0, -1.2, 0, 0}},
             {FitnessMoveType::HighKnee, {Pose::kRightKneeNodeIndex}, {0, -6, 0, 0}},
             {FitnessMoveType::Squat, {Pose::kChestNodeIndex}, {0, 11, 0, 0}},
             {FitnessMoveType::JumpComb, wrists, {0, 11, 11}},
             {FitnessMoveType::Punch, leftWrist, {0, 6, 0, 0}},
             {FitnessMoveType::JumpRope, head, {0, -2.4, 0, 0}}, {FitnessMoveType::Jump, body, {0, -7, 0, 0}},
             {FitnessMoveType::SquatJump, body, {0, 7, -12, -12}}}) {
        Watch(c.type);
        Move(c.nodes, c.places);
        EXPECT_EQ(count, 1) << int(c.type);
        Move(c.nodes, {0, 0, 0});

        // Smaller ones don't count.
        std::vector<double> smaller;
        for (const double place : c.places)
            smaller.push_back(0.8 * place);
        Watch(c.type);
        Move(c.nodes, smaller);
        EXPECT_EQ(count, 0) << int(c.type);
    }
}

TEST_F(FitnessMoveTest, SidesCountByThemselves) {
    Watch(FitnessMoveType::WalkWithArmSwing);
    Move({Pose::kLeftWristNodeIndex, Pose::kRightWristNodeIndex}, {0, -8, 0, 0});
    EXPECT_EQ(count, 2);
}

TEST_F(FitnessMoveTest, NothingCountsTwiceOrTooLate) {
    const Nodes chest {Pose::kChestNodeIndex};
    Watch(FitnessMoveType::Squat);
    Move(chest, {0, 11, 0, 0, -11, -11}); // up once more
    EXPECT_EQ(count, 1);
    Move(chest, {0, 0});
    Move(chest, std::vector<double>(49));
    Move(chest, {-11, -11});
    EXPECT_EQ(count, 1);
}

TEST_F(FitnessMoveTest, AMoveGoesOnWhereTheBodyIsNotSeen) {
    Watch(FitnessMoveType::Squat);
    Move({Pose::kChestNodeIndex}, {0, 6});
    Show(std::make_shared<Pose>());
    engine->Process(frameTime += 0.1, nullptr);
    Move({Pose::kChestNodeIndex}, {11, 0, 0});
    EXPECT_EQ(count, 1);
}

// A pose may be several frames old until the next one comes.
TEST_F(FitnessMoveTest, APoseCountsAgainInEveryFrame) {
    Watch(FitnessMoveType::Squat);
    Move({Pose::kChestNodeIndex}, {0, 6});
    const std::shared_ptr<Pose> pose = StandingPose({500, 260}, 10);
    const PlayerPose player {pose, frameTime, 1};
    engine->Process(frameTime + 0.03, &player);
    Move({Pose::kChestNodeIndex}, {0, -6, -6});
    EXPECT_EQ(count, 1);
}

TEST(FitnessMoveEvent, DescribesItself) {
    FitnessMoveEvent event {.id = 3,
        .startFrameTime = 1,
        .endFrameTime = 1.4,
        .amplitude = 7.5,
        .nodeIndexes = {Pose::kLeftWristNodeIndex},
        .directionText = "Up"};
    EXPECT_EQ(event.Description(), "[Node][3] LWR Up 7.50 d=0.400");
    event.type = FitnessMoveEventType::MultiNodeEvent;
    event.nodeIndexes = {1, 2};
    EXPECT_EQ(event.Description(), "[MultiNode][3] 2-node Up 7.50 d=0.400");
    event.type = FitnessMoveEventType::TwoNodeOffsetEvent;
    EXPECT_EQ(event.Description(), "[TwoNodeOff][3] CHE-RSH Up 7.50 d=0.400");
}
