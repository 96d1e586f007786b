/*
 * Feeds the detectors made-up input with controlled timing and counts their reports. The punch
 * test hands poses straight to the detector, with times of its own; the other two step a
 * TestWorld, since those detectors read the clock. The compound test also runs the real stroke
 * detectors beneath it, from raised motion events up to the joined move.
 */
#include "engine/testing/TestWorld.h"
#include "gameframework/kit/body/PoseNodeRelationship.h"
#include "games/drills/melee/detection/CompoundAttackDetector.h"
#include "games/drills/melee/detection/PunchingActionDetector.h"
#include "games/drills/melee/detection/ShieldActionDetector.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/motion/DirectionalMotionDetector.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

namespace Game::SlayAttack {

TEST(PunchingActionDetector, ReportsQuickChangesOfDepthThatSettle) {
    struct Case {
        const char* name;
        int belowChest;
        std::vector<float> depths; // of the hand before the chest
        int punches;
        double posesPerSecond = 20;
        bool isForAnyCamera = true;
    };
    // With a threshold of 10 / 0.25 = 40 and a reach of 60, "a punch" runs like this: 50 is quick
    // enough but too near, 100 makes it pending, and 105 settles it, being a change of 5. "A bent
    // arm" stops at 45, which passes the threshold but not the reach.
    const Case cases[] = {
        {"a punch", 0, {50, 100, 105}, 1},
        {"in more poses", 0, {15, 30, 45, 60, 75, 90, 90}, 1},
        {"in few poses", 0, {140, 155, 0}, 1, 12},
        {"too slow", 0, {8, 16, 24, 32, 40, 48, 56, 64, 72, 72}, 0},
        {"a bent arm", 0, {45, 45, 45}, 0},
        {"past the point where it stops", 0, {50, 110, 85, 85}, 1},
        {"turned round at once", 0, {50, 100, 50, 0}, 0},
        {"a hanging hand", 20, {50, 100, 105}, 0},
        {"over the head", -40, {50, 100, 105}, 1},
        {"two too close together", 0, {50, 50, 50, 100, 100}, 1},
        {"two", 0, {70, 70, 0, 0, 0, 0, 0, 0, 0, 0, 70, 70}, 2},
        {"by two poses alone", 0, {80, 85}, 1, 20, false},
        {"not quick enough for that", 0, {40, 80, 85}, 0, 20, false},
        {"not settled for that", 0, {80, 90}, 0, 20, false},
    };
    for (const Case& each : cases) {
        TestWorld world;
        PunchingActionDetector& detector = ActiveScene().Add<PunchingActionDetector>();
        detector.nodeIndex = Pose::kLeftWristNodeIndex;
        detector.referenceIndex = Pose::kChestNodeIndex;
        detector.shoulderIndex = Pose::kLeftShoulderNodeIndex;
        detector.validTimeWindow = 0.4f;
        detector.sensitivity = 0.25f;
        detector.leastReach = 60;
        // Zero turns off both allowances for camera speed, so the last three cases look at two
        // neighbouring poses, with a fixed limit of 10 for settling.
        detector.quickSeconds = each.isForAnyCamera ? 0.25f : 0;
        // At 12 poses a second, 0.083 s lie between poses, and the limit of 10 grows to about 21.
        // That is why the step from 140 to 155 counts as settled in "in few poses".
        detector.settleSeconds = each.isForAnyCamera ? 0.04f : 0;
        int punches = 0;
        detector.positivePunchObserver.Subscribe(detector, [&] { ++punches; });

        // Five poses at rest come first, as the detector judges nothing before it has
        // minNumOfSamples, 5 by default. The first movement is then measured against a hand at the
        // chest.
        std::vector<float> depths(5, 0);
        depths.insert(depths.end(), each.depths.begin(), each.depths.end());
        // Starting at 1 keeps the first punch clear of the minimum gap between reports, which is
        // counted from 0 when there was none before.
        double time = 1;
        for (const float depth : depths) {
            const std::shared_ptr<Pose> pose = StandingPose({100, 50}, 1);
            pose->nodes[Pose::kLeftWristNodeIndex].y = 50 + each.belowChest;
            // Depth is the chest's z minus the hand's, so a hand in front has the smaller z.
            pose->nodes[Pose::kLeftWristNodeIndex].z = -depth;
            PoseDetection detection;
            detection.playerPoseByPlayerIndex = {PlayerPose {pose, time += 1 / each.posesPerSecond}};
            detector.HandlePoseDetection(detection);
        }
        EXPECT_EQ(punches, each.punches) << each.name;
    }
}

TEST(CompoundAttackDetector, JoinsStrokesThatBeginTogether) {
    TestWorld world;
    SceneObject& camera = ActiveScene().Add("Camera");
    camera.SetActive(false);
    CvDetectionManager& poses = camera.Add<CvDetectionManager>();
    std::vector<Ref<SlayingAttackDetector>> strokes;
    for (const auto type : {AttackActionType::TwoHandSubMoveLeft, AttackActionType::TwoHandSubMoveRight}) {
        strokes.push_back(ActiveScene().Add<SlayingAttackDetector>());
        strokes.back()->attackActionType = type;
        strokes.back()->directionalMotionDetector = ActiveScene().Add<DirectionalMotionDetector>();
        strokes.back()->directionalMotionDetector->cvDetectionManager = poses;
    }
    // The list is set in the callback because OnCreated subscribes to the detectors in it. Their
    // action types must be set by then too, as they are the keys for the times.
    auto& both =
        ActiveScene().Add<CompoundAttackDetector>([&](auto& added) { added.subDetectors = strokes; });
    int moves = 0;
    both.attackActionObserver.Subscribe(both, [&](AttackActionType) { ++moves; });
    const auto move = [&](std::size_t hand, int frames) {
        for (int i = 0; i < frames; ++i) {
            strokes[hand]->directionalMotionDetector->captureDetection.Raise({.hasEnoughMotion = true});
            // 30 ms is below the 50 ms after which a stroke ends, so the frames of one call make a
            // single stroke.
            world.Step(0.03f);
        }
    };
    world.Step(1);
    move(0, 5);
    move(1, 5);
    EXPECT_EQ(moves, 0); // nobody was seen yet
    PoseDetection firstPose;
    firstPose.frameSize = {256, 144};
    poses.capturePoseDetection.Raise(firstPose);
    // This also leaves more than 500 ms since creation, the time at which both strokes are first
    // dated. Otherwise a single stroke could pass for two.
    world.Step(1);
    // 20 frames last 600 ms, so the other hand begins too late for the limit of 500.
    move(0, 20); // one stroke, however long
    move(1, 5);
    EXPECT_EQ(moves, 0);
    // The first hand has rested for 150 ms and starts a new stroke, 150 ms after the other hand
    // began. This time they join.
    move(0, 5);
    EXPECT_EQ(moves, 1);
}

TEST(ShieldActionDetector, FollowsOnlyWhatIsHeld) {
    TestWorld world;
    PoseNodeRelationship& handOverHead = ActiveScene().Add<PoseNodeRelationship>();
    handOverHead.poseTarget1 = ActiveScene().Add("Hand");
    handOverHead.poseTarget2 = ActiveScene().Add("Head");
    ShieldActionDetector& detector = ActiveScene().Add<ShieldActionDetector>();
    detector.constraints = {handOverHead};
    std::vector<ShieldState> reports;
    detector.shieldActionObserver.Subscribe(detector, [&](ShieldState state) { reports.push_back(state); });

    // Four tenths of a second are too short for the threshold of 500 ms and seven are enough. The
    // single tenths between them break off a pending change, so the short spells don't add up.
    for (const auto& [height, tenths] : {std::pair(1, 4), {-1, 1}, {1, 7}, {-1, 4}, {1, 1}, {-1, 7}}) {
        handOverHead.poseTarget1->transform().SetPosition({0, height, 0});
        for (int i = 0; i < tenths; ++i)
            world.Step(0.1f);
    }
    EXPECT_THAT(reports, testing::ElementsAre(ShieldState::Up, ShieldState::Down));
}

} // namespace Game::SlayAttack
