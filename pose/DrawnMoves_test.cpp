// The real network watches the drawn player, and each move reaches whatever reads it.
#include "pose/comparison/PoseComparison.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "pose/motion/CrazyMotionDetector.h"
#include "pose/motion/DirectionalMotionDetector.h"
#include "pose/testing/TestStage.h"

using virtualplayer::Exercise;
using virtualplayer::LimbAngles;
using virtualplayer::Side;

// Keeps the newest pose detection and a running count of fitness moves, both filled by the
// manager's events. A test therefore starts a movement, lets time pass with Play, and only then
// reads them.
class DrawnMoves : public TestStage {
protected:
    DrawnMoves() {
        manager->capturePoseDetection.Subscribe(
            *manager, [this](const PoseDetection& detection) { latest = detection; });
        manager->captureFitnessMoveDetection.Subscribe(
            *manager, [this](const FitnessMoveDetection&) { ++moveCount; });
        // Comes after both subscriptions, so that a first detection can arrive before the body of
        // a test reads its standing pose.
        Play(0.1f);
    }

    // A missing player fails the test without ending it: the caller gets an empty Pose and goes on
    // with its other checks.
    Pose Seen(int playerIndex = 0) const {
        const PlayerPose* seen = latest.GetPlayerPose(playerIndex);
        EXPECT_TRUE(seen) << "player " << playerIndex;
        return seen ? *seen->pose : Pose();
    }

    // A posture needs one picture only, once it is taken.
    Pose Settled() {
        // Moves the player alone for 30 * 0.1 = 3 seconds, so the posture is complete before Play
        // lets the detection see it. Relax then clears the way for the next posture; Seen still
        // returns the one taken, as no time is played in between.
        for (int frame = 0; frame < 30; ++frame)
            player().Step(0.1f);
        Play(2 / 30.0f);
        player().Relax();
        return Seen();
    }

    // Above the floor, as a share of the standing player's height up to the nose.
    static float HeightOf(const PoseNode& node, const Pose& standing) {
        // Picture y grows downwards. With the ankle at 400 and the nose at 100, a node at 175
        // gives (400 - 175) / 300 = 0.75; the ankle's own level gives 0.
        EXPECT_TRUE(node.isDetected);
        return float(standing.LeftAnkle().y - node.y) / float(standing.LeftAnkle().y - standing.Nose().y);
    }

    // Chooses the move before playing on. The count isn't reset here; it starts at 0 because the
    // test framework builds a new fixture for each test.
    void Count(FitnessMoveType type) {
        manager->detectFitnessMove = true;
        manager->fitnessMoveType = type;
        manager->fitnessMoveSettings = FitnessMoveSettings::ForPlayers();
        Play(0.1f);
    }

    PoseDetection latest;
    int moveCount = 0;
};

// Frames are mirrored: the player's left side is at their left, and has the nodes named right.
TEST_F(DrawnMoves, PosturesAreSeen) {
    // The measure for all later checks, so it has to be read before the first posture.
    const Pose standing = Seen();
    const double inch = standing.pixelsPerInch;

    player().Lean(Side::Left);
    EXPECT_LT(Settled().Nose().x, standing.Nose().x - 10 * inch);

    player().DuckAside(Side::Right);
    const Pose ducked = Settled();
    EXPECT_GT(ducked.Nose().x, standing.Nose().x + 8 * inch);
    EXPECT_LT(HeightOf(ducked.Nose(), standing), 0.75);

    for (const Side side : virtualplayer::sides) {
        player().TiltHead(side);
        const Pose tilted = Settled();
        const glm::vec2 ears = tilted.LeftEar().ToVector2() - tilted.RightEar().ToVector2();
        // The angle of the line through the ears against the horizontal: a difference of (20, 8)
        // pixels is about 21.8 degrees. The sign from Outwards lets one limit serve both sides.
        EXPECT_GT(-Outwards(side) * glm::degrees(std::atan2(ears.y, ears.x)), 15);
    }

    player().TouchFloor(Side::Left);
    EXPECT_LT(HeightOf(Settled().RightWrist(), standing), 0.1);

    player().ReachWithFoot(Side::Right, {0.3f, 0.55f});
    // The goal is a share of the picture and gets mirrored across: 0.3 becomes 1 - 0.3 = 0.7,
    // while 0.55 down stays as it is.
    EXPECT_LT(glm::distance(Settled().LeftAnkle().ToVector2(), glm::vec2(0.7f, 0.55f) * latest.frameSize),
        6 * inch);
    player().ReachWithFoot(Side::Left, {0.6f, 0.5f});
    EXPECT_LT(glm::distance(Settled().RightAnkle().ToVector2(), glm::vec2(0.4f, 0.5f) * latest.frameSize),
        6 * inch);

    player().PushUp();
    const Pose lying = Settled();
    EXPECT_LT(HeightOf(lying.Nose(), standing), 0.4);
    EXPECT_LT(HeightOf(lying.Chest(), standing), 0.4);

    player().ComeNearer(1);
    // Any growth from 1.25 to 1.75 times the standing scale passes.
    EXPECT_NEAR(Settled().pixelsPerInch / inch, 1.5, 0.25);
}

TEST_F(DrawnMoves, APoseIsTakenWellEnoughToPass) {
    for (const LimbAngles& angles :
        {LimbAngles::Symmetric({90, 180}, {55, 0}), LimbAngles {{150, 215}, {150, 215}, {60, -40}, {0, 0}},
            LimbAngles {{90, 0}, {90, 180}, {75, 0}, {0, 0}}}) {
        PoseComparison::Positions wanted(Pose::nodeNumber);
        // Builds a limb from its root. The two further joints must follow the root in the node
        // numbering.
        const auto addLimb = [&](int rootIndex, glm::vec2 root, float length, LimbAngles::Limb limb) {
            const auto span = [&](float degrees) {
                const float angle = glm::radians(degrees);
                // 0 degrees points down, 90 outwards and 180 up. A root left of the chest, with x
                // = -7, turns 90 degrees and length 11 into (-11, 0).
                return length * glm::vec2(glm::sign(root.x) * std::sin(angle), std::cos(angle));
            };
            wanted[rootIndex] = glm::vec2(100) + root;
            wanted[rootIndex + 1] = wanted[rootIndex] + span(limb.upper);
            wanted[rootIndex + 2] = wanted[rootIndex + 1] + span(limb.lower);
        };
        // The figure has its own units around a chest at (100, 100), unrelated to the pixels of
        // the camera picture.
        wanted[Pose::kChestNodeIndex] = glm::vec2(100);
        wanted[Pose::kNoseNodeIndex] = {100, 92};
        wanted[Pose::kRightEyeNodeIndex] = {98.7, 90.5};
        wanted[Pose::kLeftEyeNodeIndex] = {101.3, 90.5};
        wanted[Pose::kRightEarNodeIndex] = {97, 91};
        wanted[Pose::kLeftEarNodeIndex] = {103, 91};
        // The player's left limbs go to the nodes named right, which lie at the left of the
        // mirrored picture.
        addLimb(Pose::kRightShoulderNodeIndex, {-7, 0}, 11, angles.leftArm);
        addLimb(Pose::kLeftShoulderNodeIndex, {7, 0}, 11, angles.rightArm);
        addLimb(Pose::kRightHipNodeIndex, {-4, 20}, 16, angles.leftLeg);
        addLimb(Pose::kLeftHipNodeIndex, {4, 20}, 16, angles.rightLeg);

        player().TakePose(angles);
        EXPECT_GT(PoseComparison().RegisterTarget(wanted).SetCandidate(Settled()).overallScore(), 90);
    }
}

TEST_F(DrawnMoves, AKickIsOneStrokeOfTheFoot) {
    DirectionalMotionDetector& detector = manager->object().Add<DirectionalMotionDetector>();
    detector.cvDetectionManager = manager;
    detector.nodeIndex = Pose::kRightAnkleNodeIndex;
    detector.direction = {0, -1};
    detector.moveLengthThresholdInInches = 15;
    // One stroke may be reported in many frames under the same id; the set keeps each id once, so
    // its size is the number of strokes.
    std::set<int> strokes;
    detector.captureDetection.Subscribe(detector, [&](const DirectionalMotionDetection& detection) {
        if (detection.hasEnoughMotion)
            strokes.insert(detection.continuousDetectionId);
    });
    player().Kick(Side::Left);
    Play(0.6f);
    EXPECT_EQ(strokes.size(), 1u);
}

TEST_F(DrawnMoves, APunchBringsTheWristTowardsTheCamera) {
    const auto reach = [](const Pose& pose) {
        // A smaller z is nearer to the camera, so the value grows as the wrist comes forward.
        // Dividing by the scale gives inches.
        return (pose.Chest().z - pose.RightWrist().z) / pose.pixelsPerInch;
    };
    player().RaiseGuard();
    const double guarding = reach(Settled());
    // Settled ended with Relax, so the guard has to be raised again before the punch.
    player().RaiseGuard();
    player().Punch(Side::Left);
    Play(0.25f);
    // Uses Seen, because Settled would move the player on by 3 seconds, away from the moment of
    // the punch.
    EXPECT_GT(reach(Seen()), guarding + 6);
}

TEST_F(DrawnMoves, RunningLiftsTheKnees) {
    Count(FitnessMoveType::HighKnee);
    player().Do(Exercise::Run);
    Play(1.5f);
    // Accepts 2 to 4 moves, since the time played needn't end on a whole step.
    EXPECT_NEAR(moveCount, 3, 1);
}

TEST_F(DrawnMoves, QuickHopsAreCountedOneByOne) {
    Count(FitnessMoveType::JumpRope);
    player().KeepHopping(150);
    Play(1.5f);
    // Half a second without new hops lets one still under way finish before the exact count is
    // checked.
    player().KeepHopping(0);
    Play(0.5f);
    EXPECT_EQ(moveCount, 4);
}

TEST_F(DrawnMoves, ShakingAndFlappingHaveEnergy) {
    CrazyMotionDetector& detector = manager->object().Add<CrazyMotionDetector>();
    detector.cvDetectionManager = manager;
    detector.nodeConfigs = {{Pose::kLeftWristNodeIndex, 4}, {Pose::kRightWristNodeIndex, 4}};
    float energy = 0;
    detector.captureDetection.Subscribe(
        detector, [&](const CrazyMotionDetection& detection) { energy = detection.avgEnergy; });
    Play(0.2f);
    // The resting level comes first, to show that the values above 0.6 below stem from the
    // movement.
    EXPECT_LT(energy, 0.2);
    for (const Exercise exercise : {Exercise::Shake, Exercise::Flap}) {
        player().Relax();
        player().Do(exercise);
        Play(0.7f);
        EXPECT_GT(energy, 0.6);
    }
}

TEST_F(DrawnMoves, AsManyPlayAsTheGameLooksFor) {
    // The number goes up and then down, so players have to be added as well as taken away.
    for (const int count : {2, 4, 1}) {
        manager->numOfPlayers = count;
        Play(0.1f);
        VirtualPlayers& players = VirtualPlayers::Current();
        // Ends the test at a wrong count, as the loop below would otherwise index players that may
        // not exist.
        ASSERT_EQ(players.count(), count);
        // Mirrored again: a player at 0.3 of the width is expected at 0.7, give or take 0.02.
        for (int i = 0; i < count; ++i)
            EXPECT_NEAR(Seen(i).Nose().ToVector2().x / latest.frameSize.x, 1 - players[i].Nose().x, 0.02)
                << i;
    }
}
