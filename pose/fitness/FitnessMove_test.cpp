/*
 * Tests how movements of nodes become counted fitness moves, and how the event pool and the
 * emitters behave by themselves. The fixture feeds an engine with made-up poses: Watch starts a
 * new engine, Move makes a pose for each place, and Show advances the clock by a frame and has the
 * pose processed. Detections come back through a subscription that raises count.
 */
#include "engine/testing/TestWorld.h"
#include "pose/body/PlayerPose.h"
#include "pose/fitness/FitnessMoveEngine.h"
#include "pose/fitness/FitnessMoveMultiNodeEventEmitter.h"
#include "pose/fitness/FitnessMoveNodeEventEmitter.h"
#include "pose/fitness/FitnessMoveTwoNodeDistanceEventEmitter.h"
#include "pose/fitness/FitnessMoveTwoNodeOffsetEventEmitter.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

#include <numeric>

// A body of 10 pixels to the inch, some of whose nodes move up and down.
class FitnessMoveTest : public testing::Test {
protected:
    using Nodes = std::vector<int>;

    // The engine gets the settings here, so a test has to change them before this call. The clock
    // isn't reset.
    void Watch(FitnessMoveType type) {
        engine = std::make_unique<FitnessMoveEngine>(type, 1, settings);
        engine->captureDetection.Subscribe(owner, [this](const FitnessMoveDetection& detection) {
            EXPECT_EQ(detection.playerIndex, 1);
            ++count;
        });
        count = 0;
    }

    // Places are in inches below where the nodes are at first; one for each frame.
    void Move(const Nodes& nodes, const std::vector<double>& places) {
        for (const double place : places) {
            // Each frame starts from a new standing pose, so places don't add up: 0, 11, 11 is one
            // way down and then a standstill.
            const std::shared_ptr<Pose> pose = StandingPose({500, 200}, 10);
            pose->pixelsPerInch = 10;
            for (const int node : nodes)
                pose->nodes[node].y += int(std::lround(10 * place));
            Show(pose);
        }
    }

    void Show(const std::shared_ptr<Pose>& pose) {
        frameTime += frameSeconds;
        const PlayerPose player {pose, frameTime, 1};
        engine->Process(frameTime, &player);
    }

    TestWorld world;
    FitnessMoveSettings settings;
    std::unique_ptr<FitnessMoveEngine> engine;
    double frameTime = 0;
    double frameSeconds = 0.125;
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
    // Each pattern repeats its last place, because a movement ends only when its signal stops
    // rising. With 0, -8, 0, 0 the wrist goes up and comes back, and the second 0 ends the way
    // down.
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
        // A squat of 11 inches becomes one of 8.8. The new engine below knows nothing of the
        // larger one.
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
    // 49 frames of 0.125 seconds last over 6 seconds, longer than the 5 of kSquatMoveTimeWindow,
    // so the next way up comes too late for the last way down.
    Move(chest, std::vector<double>(49));
    Move(chest, {-11, -11});
    EXPECT_EQ(count, 1);
}

TEST_F(FitnessMoveTest, AMoveGoesOnWhereTheBodyIsNotSeen) {
    Watch(FitnessMoveType::Squat);
    Move({Pose::kChestNodeIndex}, {0, 6});
    // First a pose in which nothing is seen, then no player at all. Neither ends the way down, so
    // 6 inches and 5 more make 11.
    Show(std::make_shared<Pose>());
    engine->Process(frameTime += frameSeconds, nullptr);
    Move({Pose::kChestNodeIndex}, {11, 0, 0});
    EXPECT_EQ(count, 1);
}

// On a slow machine, a pose is several frames old until the next one comes.
TEST_F(FitnessMoveTest, APoseCountsInEveryFrameOrOnlyOnce) {
    // Each pose is processed twice. By default 6 inches are then enough and 4 are not; with the
    // settings for players the repeat doesn't help, so 6 are too few while 11 count.
    const struct {
        FitnessMoveSettings settings;
        double depth;
        int count;
    } cases[] {{{}, 4, 0}, {{}, 6, 1}, {FitnessMoveSettings::ForPlayers(), 6, 0},
        {FitnessMoveSettings::ForPlayers(), 11, 1}};
    for (const auto& [caseSettings, depth, wanted] : cases) {
        settings = caseSettings;
        Watch(FitnessMoveType::Squat);
        for (const double place : {0.0, depth, 0.0, 0.0}) {
            Move({Pose::kChestNodeIndex}, {place});
            // Keeps the time of the first pose although the frame is half a step later, which
            // makes it the same pose again. The whole body is lowered here, and that puts the
            // chest where Move had put it.
            const PlayerPose same {StandingPose({500, 200 + int(10 * place)}, 10), frameTime, 1};
            engine->Process(frameTime + frameSeconds / 2, &same);
        }
        EXPECT_EQ(count, wanted) << depth;
    }
}

TEST_F(FitnessMoveTest, AStandstillEndsAMovementUnlessItIsAllowed) {
    // Without an allowance these are two ways down of 6 inches, each too small. The standstill
    // between them lasts 0.125 seconds, so with 0.2 allowed they become one of 12. The zeros at
    // the end have to outlast the 0.2 seconds too, or the way up would not end.
    const std::vector<double> places {0, 6, 6, 12, 0, 0, 0, 0};
    Watch(FitnessMoveType::Squat);
    Move({Pose::kChestNodeIndex}, places);
    EXPECT_EQ(count, 0);
    settings.longestStandstill = 0.2;
    Watch(FitnessMoveType::Squat);
    Move({Pose::kChestNodeIndex}, places);
    EXPECT_EQ(count, 1);
}

TEST_F(FitnessMoveTest, ASlowSquatCountsAtAnyFrameRate) {
    settings = FitnessMoveSettings::ForPlayers();
    constexpr double seconds = 4, depth = 12;
    for (const int frameRate : {5, 30, 60}) {
        Watch(FitnessMoveType::Squat);
        frameSeconds = 1.0 / frameRate;
        for (double time = 0; time < seconds + 0.5; time += frameSeconds) {
            // Goes down 12 inches in 2 seconds, up again in 2, and then stays at 0. At 6 inches a
            // second, a step of half an inch takes about 0.083 seconds, within the 0.12 that
            // ForPlayers allows.
            const double place = depth * std::max(0.0, 1 - std::abs(2 * time / seconds - 1));
            Move({Pose::kChestNodeIndex}, {std::round(2 * place) / 2}); // in pixels of half an inch
        }
        EXPECT_EQ(count, 1) << frameRate;
    }
}

TEST_F(FitnessMoveTest, StandingUpBetweenTwoJumpsIsNoJump) {
    Nodes body(Pose::nodeNumber);
    std::iota(body.begin(), body.end(), 0);
    settings = FitnessMoveSettings::ForPlayers();
    Watch(FitnessMoveType::Jump);
    // Each round crouches by 10 inches, rises to 12 above, lands 8 below and stands up. That last
    // rise and the next crouch could pass for a jump, but the four still frames between them last
    // 0.5 seconds, more than the longest hang time of 0.3.
    for (int jump = 0; jump < 2; ++jump)
        Move(body, {0, 0, 0, 0, 10, -12, 8, 0});
    EXPECT_EQ(count, 2);
}

TEST(FitnessMoveEventPool, GivesTheNewestFirstAndOnlyThoseOfItsHistory) {
    FitnessMoveEventPool pool(10);
    for (const double time : {1, 5, 8})
        pool.AddEvent({.endFrameTime = time});
    // The history now begins at 2, so the event of 1 is out. Further down, the one that ends
    // exactly at the lower limit of 5 is left out too.
    pool.UpdateCurrentFrameTime(12);
    const auto endsAt = [](double time) { return testing::Field(&FitnessMoveEvent::endFrameTime, time); };
    EXPECT_THAT(pool.GetAllEvents(), testing::ElementsAre(endsAt(8), endsAt(5)));
    EXPECT_THAT(pool.GetEvents(10, 5), testing::ElementsAre(endsAt(8)));
}

TEST(FitnessMoveEvent, EachKindDescribesItself) {
    const auto pool = std::make_shared<FitnessMoveEventPool>(10);
    using enum FitnessMoveEventDirection;
    FitnessMoveNodeEventEmitter node(pool, "", Pose::kLeftWristNodeIndex, Up, 5);
    FitnessMoveMultiNodeEventEmitter nodes(pool, "", {Pose::kChestNodeIndex, Pose::kNoseNodeIndex}, Up, 5);
    FitnessMoveTwoNodeOffsetEventEmitter offset(
        pool, "", Pose::kNoseNodeIndex, Pose::kLeftWristNodeIndex, Up, 5);
    FitnessMoveTwoNodeDistanceEventEmitter distance(pool, "", Pose::kNoseNodeIndex, Pose::kLeftWristNodeIndex,
        FitnessMoveEventValueDirection::Decrease, 5);
    const std::shared_ptr<Pose> pose = StandingPose({500, 400}, 10);
    // With the wrist straight below the nose, a way up of 75 pixels shortens the distance by just
    // as much.
    pose->nodes[Pose::kLeftWristNodeIndex].x = pose->Nose().x;
    // The second frame sees the rise and the third a standstill, which ends it: 1.4 - 1.0 gives
    // 0.400. The emitters run in turn and get ids 1 to 4, while the pool lists the newest first.
    // Its clock stays at 0, so no event is too old.
    for (const double time : {1.0, 1.2, 1.4}) {
        for (FitnessMoveEventEmitter* emitter :
            std::initializer_list<FitnessMoveEventEmitter*> {&node, &nodes, &offset, &distance}) {
            emitter->UpdatePixelPerInch(10);
            emitter->UpdatePose(*pose, time);
        }
        if (time == 1)
            pose->nodes[Pose::kLeftWristNodeIndex].y -= 75;
        pose->nodes[Pose::kChestNodeIndex].y -= time == 1 ? 60 : 0;
    }
    std::vector<std::string> descriptions;
    for (const FitnessMoveEvent& event : pool->GetAllEvents())
        descriptions.push_back(event.Description());
    EXPECT_THAT(descriptions,
        testing::ElementsAre("[TwoNodeDis][4] NOS-LWR Down 7.50 d=0.400",
            "[TwoNodeOff][3] NOS-LWR Up 7.50 d=0.400", "[MultiNode][2] 2-node Up 6.00 d=0.400",
            "[Node][1] LWR Up 7.50 d=0.400"));
}
