/*
 * Feeds poses through the detection manager to a tracker and a detector and counts the events that
 * come out. One fixture makes the poses itself, from lists of chest heights, and the other lets
 * the network watch a drawn player. Histories, clock and counters go on from call to call within a
 * test, so some steps only bring the body to rest before the next count.
 */
#include "games/jump/detection/VelocityBasedJumpDetector.h"

#include "games/jump/detection/Deviation.h"
#include "pose/testing/TestPlayers.h"
#include "pose/testing/TestPoses.h"
#include "pose/testing/TestStage.h"

#include <gtest/gtest.h>

namespace BunnyHop {

// Both counters listen to the first profile alone, so jumps that another one reports don't count.
struct VelocityJumps : TestPlayers {
    VelocityJumps() {
        config().onJumpDetected.Subscribe(detector, [this](const JumpDetectionInfo&) { ++jumps; });
        config().onFallDetected.Subscribe(detector, [this] { ++falls; });
    }

    JumpDetectionConfig& config() { return detector.jumpDetectionConfigs.front(); }

    // One pose for each height of the chest above its rest, in pixels of 2 cm. Below it, the knees and feet
    // stay where they are.
    void Move(const std::vector<int>& heights, float interval = 1 / 30.0f) {
        for (const int height : heights) {
            const auto pose = StandingPose({128, chest - height}, 1.27);
            for (const auto& [joint, behind] :
                {std::pair(Pose::kLeftKneeNodeIndex, 0), std::pair(Pose::kRightKneeNodeIndex, 0),
                    std::pair(Pose::kLeftAnkleNodeIndex, feetBehind),
                    std::pair(Pose::kRightAnkleNodeIndex, feetBehind)}) {
                // The pose has moved as a whole, with y growing downwards, so adding the height
                // puts a joint back to its rest. With feetBehind at 4, the feet stay down at a
                // height of 4 and are 2 pixels up at 6.
                pose->nodes[joint].y += std::min(height, behind);
                BlurAtLowerEdge(pose->nodes[joint]);
            }
            // The low scale makes the same distance in pixels 14% longer in metres, as 1 / 0.88 =
            // 1.14.
            pose->pixelsPerInch = 1.27 * (isScaleWavering && ++poseCount % 8 < 4 ? 0.88 : 1);
            Show(pose, interval);
        }
    }

    // There the network finds joints in two places only.
    static void BlurAtLowerEdge(::PoseNode& node) {
        // Decided before y is changed: a joint at 160 isn't detected, though its y becomes 142.
        node.isDetected = node.y < 150;
        if (node.y > 130)
            node.y = node.y < 136 ? 131 : 142;
    }

    VelocityBasedJumpDetector& detector = AddJumpDetector(ActiveScene(), *manager);
    PoseVelocityTracker& tracker = *detector.poseVelocityTracker;
    int chest = 40;     // from the top of the picture; the feet are 77 lower, the knees 55
    int feetBehind = 0; // so much less do they rise than the chest
    bool isScaleWavering = false;
    int poseCount = 0;
    int jumps = 0;
    int falls = 0;
};

TEST_F(VelocityJumps, AJumpCountsOnceAsTheFeetLeaveTheGround) {
    // From -5 to 0 the chest rises by 10 cm, enough for the profile's 0.09 m, but the feet have
    // not moved.
    Move({0, 0, 0, 0, -2, -4, -5, -4, -2, 0});
    EXPECT_EQ(jumps, 0);
    Move({6});
    EXPECT_EQ(jumps, 1);
    Move({10, 12, 13, 12, 9, 5, 0, -5, -8, -7, -6, -4, -2, -1, 0, 0}); // with the recovery from the landing
    EXPECT_EQ(jumps, 1);
    EXPECT_EQ(falls, 1);
}

TEST_F(VelocityJumps, LowSkipsCountAndGettingUpDoesNotHoweverMuchOfTheLegsIsSeen) {
    const std::vector skip {-1, -2, 0, 2, 3, 4, 4, 4, 3, 2, 0, -1};
    const std::vector squat {-2, -6, -11, -16, -20, -22, -22, -22, -21, -20, -18, -16, -14, -12, -10, -8, -6,
        -4, -3, -2, -1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0};
    // The feet are at 117 first, blurred from 54 on, and not detected from 78 on, where the knees
    // are blurred instead. At 100 the knees are gone, too.
    for (const int pictureAboveTheChest : {40, 54, 60, 66, 78, 100}) {
        chest = pictureAboveTheChest;
        jumps = 0;
        Move(std::vector(60, 0));
        for (int i = 0; i < 6; ++i)
            Move(skip);
        EXPECT_EQ(jumps, 6) << chest;
        Move(std::vector(60, 0));
        for (int i = 0; i < 6; ++i)
            Move(squat);
        EXPECT_EQ(jumps, 6) << chest;
    }
}

// However the poses of a slow camera fall into the hops.
TEST_F(VelocityJumps, QuickHopsCountOnceAlsoWithFewPoses) {
    const struct {
        float interval;
        std::vector<int> hop;
    } cases[] {
        {0.08f, {-2, 3, 4, 4, 1}}, {0.12f, {-4, 1, 5, 1}}, {0.1f, {-3, -1, 4, 4}}, {0.1f, {-1, 4, 9, 11, 8}}};
    for (const auto& [interval, hop] : cases) {
        Move(std::vector(30, 0), interval);
        jumps = 0;
        for (int i = 0; i < 20; ++i)
            Move(hop, interval);
        EXPECT_EQ(jumps, 20) << testing::PrintToString(hop);
    }
}

TEST_F(VelocityJumps, FeetMayRiseByOnePixelAndLaterThanTheChest) {
    Move(std::vector(30, 0), 0.1f);
    for (int hop = 0; hop < 10; ++hop) {
        feetBehind = 4;
        Move({-2, 4}, 0.1f);
        EXPECT_EQ(jumps, hop);
        // Now the feet are one pixel up, but the chest has stopped. The jump still counts, since
        // the rise by 6 pixels at 1.2 m/s, above the 1 m/s to be remembered, is only 0.1 s old.
        feetBehind = 3;
        Move({4, 1, 0}, 0.1f);
        EXPECT_EQ(jumps, hop + 1);
    }
}

TEST_F(VelocityJumps, AWaveringScaleIsNoJump) {
    config().mustLeaveGround = false;
    isScaleWavering = true;
    Move(std::vector(40, 0));
    EXPECT_EQ(jumps, 0);
    // Without the filter the same kind of poses gives jumps, which proves that the wavering is
    // strong enough for the test.
    tracker.scaleSmoothingSeconds = 0;
    Move(std::vector(40, 0));
    EXPECT_GT(jumps, 0);
}

TEST_F(VelocityJumps, WithoutAFallTheNextJumpHasToWait) {
    // The second rise comes less than 0.6 s after the first and goes unnoticed. The 18 poses after
    // it take another 0.6 s, in which the timer ends the jump.
    Move({0, 0, 0, 0, 4, 8, 12, 12, 12, 16, 20, 24});
    EXPECT_EQ(jumps, 1);
    Move(std::vector(18, 24));
    detector.invokeCallbacks = false;
    Move({28, 32, 36});
    EXPECT_TRUE(detector.jumping);
    EXPECT_EQ(jumps, 1);
}

TEST_F(VelocityJumps, TooSmallARiseIsRejectedAndTheLastProfileIsAskedFirst) {
    config().jumpDisplacementThreshold = 0.5f;
    Move({0, 0, 0, 0, 4, 8, 12, 12, 12, 12});
    EXPECT_FALSE(detector.jumping);

    config().jumpDisplacementThreshold = 0;
    // Asked first, this profile takes the jump, and the one that the counter listens to isn't
    // asked any more.
    detector.jumpDetectionConfigs.push_back({.jumpVelocityThreshold = 1, .fallVelocityThreshold = -1});
    Move({24});
    EXPECT_TRUE(detector.jumping);
    EXPECT_EQ(jumps, 0);
}

TEST_F(VelocityJumps, SamplingModesPickTheNewestVelocities) {
    using enum DetectionSamplingMode;
    Move(std::vector(12, 0), 0.1f);
    const struct {
        DetectionSamplingMode mode;
        float window, fallbackWindow;
        std::size_t count;
    } cases[] {{MinWindowAndMinSample, 0.15f, 0, 5}, {MinWindowAndMinSample, 0.65f, 0, 7},
        {FixedWindow, 0, 0, 1}, {FixedSample, 0.95f, 0, 5}, {Custom, 0.95f, 1, 5}, {Custom, 0.25f, 1, 3},
        {Custom, 0.15f, 0.35f, 4}, {Custom, 0.05f, 0.06f, 3}};
    for (const auto& [mode, window, fallbackWindow, count] : cases)
        EXPECT_EQ(detector
                      .GetSamples({.detectionWindow = window,
                          .fallbackDetectionWindow = fallbackWindow,
                          .fallbackJumpSampleSize = 3,
                          .detectionSamplingMode = mode,
                          .jumpSampleSize = 5})
                      .size(),
            count)
            << int(mode) << ' ' << window;
}

TEST_F(VelocityJumps, TheTrackerGatesAndLimitsChangesAndKeepsItsHistoryShort) {
    tracker.displacementThreshold = 0.03f;
    tracker.slotCount = 3;
    // One pixel is 2 cm, below the threshold of 3 cm, so the change is dropped. The rise to 30
    // would be far more than the upper bound, which leaves 0.2 m of it.
    Move({0, 0, 1});
    EXPECT_EQ(tracker.instantDisplacement, 0);
    Move({30});
    EXPECT_NEAR(tracker.instantDisplacement, 0.2f, 1e-5f);
    EXPECT_EQ(tracker.nodePositions.size(), 3u);

    // The detection below is given no time, so the tracker takes the clock's. The clock has to
    // move on first, or the time of the last sample would pass the test, too.
    world.Step(0.1f);
    PoseDetection untimed {.frameSize = {256, 144}};
    untimed.playerPoseByPlayerIndex = {PlayerPose {StandingPose({128, chest}, 1.27)}};
    manager->capturePoseDetection.Raise(untimed);
    EXPECT_EQ(tracker.nodePositions.back().time, world.time.realSeconds());
}

// The real network watches a drawn player.
struct DrawnSkips : TestStage {
    DrawnSkips() {
        AddJumpDetector(ActiveScene(), *manager)
            .jumpDetectionConfigs.front()
            .onJumpDetected.Subscribe(*manager, [this](const JumpDetectionInfo&) { ++jumps; });
    }

    int CountWhile(float seconds) {
        jumps = 0;
        Play(seconds);
        return jumps;
    }

    int jumps = 0;
};

TEST_F(DrawnSkips, CountAtEveryPaceAndSquatsDoNot) {
    Play(0.5f);
    player().KeepHopping(150);
    // 150 hops a minute make 10 in 4 s.
    EXPECT_EQ(CountWhile(4), 10);
    player().KeepHopping(60);
    EXPECT_EQ(CountWhile(3), 3);
    player().KeepHopping(0);
    Play(0.5f);
    player().Squat(1);
    EXPECT_EQ(CountWhile(0.7f), 0);
    player().Squat(0);
    EXPECT_EQ(CountWhile(0.7f), 0);
}

TEST_F(DrawnSkips, CountWhenTheFeetAreAtTheEdgeOfThePicture) {
    player().ComeNearer(0.75f);
    for (int step = 0; step < 30; ++step)
        player().Step(0.1f);
    Play(0.5f);
    player().KeepHopping(100);
    EXPECT_EQ(CountWhile(3), 5);
}

TEST(PoseVelocityTracker, TheRegressionKeepsItsDigitsAfterDays) {
    // About 3.5 days. A float has steps of 0.03125 s there, too coarse for samples 0.03 s apart.
    // The slope is 0.06 / 0.03 = 2, and the sample at 0 is left out, as only the newest 3 count.
    constexpr double late = 300'000;
    EXPECT_NEAR(PoseVelocityTracker::CalculateRegression(
                    {{0, 9}, {late, 1}, {late + 0.03, 1.06f}, {late + 0.06, 1.12f}}, 3),
        2, 1e-3);
}

TEST(Deviation, ReducesSamples) {
    // Of four values, the median is the lower one in the middle, not 2.5. The root mean square has
    // a sign: minus for -3 and -4, plus for -3 and 4.
    EXPECT_EQ(DeviationExtension::CalculateValue(Deviation::Median, {4, 1, 3, 2}), 2);
    EXPECT_NEAR(DeviationExtension::CalculateValue(Deviation::RootMeanSquare, {-3, -4}), -3.536f, 1e-3f);
    EXPECT_NEAR(DeviationExtension::CalculateValue(Deviation::RootMeanSquare, {-3, 4}), 3.536f, 1e-3f);
    EXPECT_THROW(DeviationExtension::FindMedian({}), std::out_of_range);
}

} // namespace BunnyHop
