/*
 * Feeds made-up standing poses to a SetupDetector and checks which issue it names. IssueAfter
 * raises pose detections on the manager's event while the test world's clock runs; the answers
 * come back through captureDetection and are kept in latest. One detector serves a whole test, so
 * each call starts from the state the previous one left, and the order of calls matters.
 */
#include "pose/SetupDetector.h"

#include "engine/testing/TestWorld.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <opencv2/core.hpp>

class SetupDetectorTest : public testing::Test {
protected:
    SetupDetectorTest() {
        manager = ActiveScene().Add("Manager").Add<CvDetectionManager>();
        detector = ActiveScene().Add("Detector").Add<SetupDetector>([&](SetupDetector& added) {
            added.cvDetectionManager = manager;
        });
        detector->captureDetection.Subscribe(
            owner, [this](const SetupDetection& detection) { latest = detection; });
        world.Step(0);
    }

    // Ten detections a second. The frame is 256 pixels high.
    SetupIssueType IssueAfter(float seconds, const std::shared_ptr<Pose>& pose) {
        // The 0.01 absorbs the rounding of the summed tenths: 3 seconds give 30 detections and 0.6
        // give 6, not one more.
        for (float time = 0; time < seconds - 0.01f; time += 0.1f) {
            world.Step(0.1f);
            PoseDetection detection {.playerPoseByPlayerIndex = {std::nullopt}, .frameSize = {455, 256}};
            // Without a pose, the detection is still raised, with nobody in slot 0.
            if (pose)
                detection.playerPoseByPlayerIndex[0] = PlayerPose {pose, time, 0};
            manager->capturePoseDetection.Raise(detection);
        }
        return latest.currentIssue;
    }

    TestWorld world;
    Ref<CvDetectionManager> manager;
    Ref<SetupDetector> detector;
    SetupDetection latest;
    // Declared last and so destroyed first, before latest, which the subscriber writes to.
    Lifetime owner;
};

TEST_F(SetupDetectorTest, NamesWhatIsWrong) {
    using enum SetupIssueType;
    const std::tuple<SetupIssueType, cv::Point, double> cases[] {
        {None, {228, 100}, 4}, {TooClose, {228, 128}, 8}, {TooFar, {228, 128}, 2},
        {ChestTooHigh, {228, 30}, 4}, {ChestTooLow, {228, 200}, 4}, {ChestTooLeft, {30, 100}, 4},
        {ChestTooRight, {420, 100}, 4}, {TooClose, {228, 250}, 8}, // too low as well, but this comes first
    };
    for (const auto& [issue, chest, pixelsPerInch] : cases)
        EXPECT_EQ(IssueAfter(3, StandingPose(chest, pixelsPerInch)), issue) << chest << pixelsPerInch;
    EXPECT_EQ(IssueAfter(3, nullptr), NoPose);
    EXPECT_EQ(IssueAfter(3, std::make_shared<Pose>()), TooFar); // nothing of it can be measured
}

TEST_F(SetupDetectorTest, DoesNotFlicker) {
    using enum SetupIssueType;
    IssueAfter(0.5f, StandingPose({228, 100}, 4));
    EXPECT_FALSE(latest.hasEnoughData);
    IssueAfter(1, StandingPose({228, 100}, 4));
    EXPECT_TRUE(latest.hasEnoughData);

    // The limit is 48 pixels from the top, give or take 8.
    EXPECT_EQ(IssueAfter(2, StandingPose({228, 44}, 4)), None);
    // 36 is beyond the outer edge, 48 - 8 = 40, but six detections are too few to change the
    // answer. Six more do.
    EXPECT_EQ(IssueAfter(0.6f, StandingPose({228, 36}, 4)), None);
    EXPECT_EQ(IssueAfter(0.6f, StandingPose({228, 36}, 4)), ChestTooHigh);
    // To clear the issue, the chest has to get below 48 + 8 = 56: 52 keeps it, 60 ends it.
    EXPECT_EQ(IssueAfter(2, StandingPose({228, 52}, 4)), ChestTooHigh);
    EXPECT_EQ(IssueAfter(2, StandingPose({228, 60}, 4)), None);
}
