/*
 * Moves one wrist through chosen places and checks what the two detectors report. Places are given
 * in inches and turned into pixels, so expected values can be worked out by hand. The fixture for
 * energy and turns collects its events in a list, while the stroke test looks only at the latest
 * one.
 */
#include "pose/motion/CrazyMotionDetector.h"
#include "pose/motion/DirectionalMotionDetector.h"
#include "pose/testing/TestPlayers.h"

// A body of 2 pixels to the inch whose left wrist moves.
class MotionDetectorsTest : public TestPlayers {
protected:
    // Measured from the pixel (100, 20), with y downwards. Whole pixels allow steps of half an
    // inch.
    void MoveTo(double xInches, double yInches = 0) {
        const std::shared_ptr<Pose> pose = StandingPose({100, 20}, 2);
        pose->pixelsPerInch = 2;
        PoseNode& wrist = pose->nodes[Pose::kLeftWristNodeIndex];
        wrist.x = int(100 + 2 * xInches);
        wrist.y = int(20 + 2 * yInches);
        Show(pose);
    }
};

class CrazyMotionDetectorTest : public MotionDetectorsTest {
protected:
    CrazyMotionDetectorTest() {
        detector = ActiveScene().Add("Detector").Add<CrazyMotionDetector>([this](CrazyMotionDetector& added) {
            added.cvDetectionManager = manager;
            // Both nodes have 10 inches as their reference size, and turns count from the default
            // of 2 inches.
            added.nodeConfigs = {{Pose::kLeftWristNodeIndex, 10}, {Pose::kNoseNodeIndex, 10}};
        });
        detector->captureDetection.Subscribe(
            *detector, [this](const CrazyMotionDetection& detection) { detections.push_back(detection); });
        world.Step(0);
    }

    Ref<CrazyMotionDetector> detector;
    std::vector<CrazyMotionDetection> detections;
};

TEST_F(CrazyMotionDetectorTest, MeasuresHowFarTheNodesMove) {
    MoveTo(0);
    EXPECT_TRUE(detections.empty()); // nothing to compare with
    // 6 across and 8 down make 10 inches, an energy of 1 for the wrist and 0 for the nose.
    MoveTo(6, 8);
    ASSERT_EQ(detections.size(), 1u);
    EXPECT_FLOAT_EQ(detections[0].curEnergy, 0.5f); // the nose stands still
    MoveTo(6, 8);
    EXPECT_FLOAT_EQ(detections[1].curEnergy, 0);
    // The mean of 0.5 and 0.
    EXPECT_FLOAT_EQ(detections[1].avgEnergy, 0.25f);

    // This still raises an event, the third, with no energy.
    Show(std::make_shared<Pose>()); // nothing of it is seen
    // From 6 to 16 is 10 inches, measured across the gap.
    MoveTo(16, 8);                  // since it was last seen
    EXPECT_FLOAT_EQ(detections.back().curEnergy, 0.5f);

    // Without a player there is no event.
    Show(nullptr);
    EXPECT_EQ(detections.size(), 4u);
    detector->Destroy();
    MoveTo(0);
    EXPECT_EQ(detections.size(), 4u);
}

// The state goes on from one call of repsOf to the next, so their order matters.
TEST_F(CrazyMotionDetectorTest, CountsTurnsAfterALongWayToTheRightOrDown) {
    const auto repsOf = [&](std::initializer_list<double> places) {
        int reps = 0;
        for (const double place : places) {
            detections.clear();
            // Right goes together with up, so each turn ends a way to the right or one down, not
            // both.
            MoveTo(place, -place);
            // Hundreds are turns in x, ones are turns in y. The very first pose raises nothing.
            reps += detections.empty() ? 0 : 100 * detections[0].xReps + detections[0].yReps;
        }
        return reps;
    };
    // Two inches right, exactly the threshold, then back.
    EXPECT_EQ(repsOf({0, 1, 2, 1.5}), 100);
    EXPECT_EQ(repsOf({1, 0, -1}), 0);
    // y went down by 3 inches in all, from 2 to -1, before it turns.
    EXPECT_EQ(repsOf({0}), 1);      // the other way down
    // Only 1.5 inches to the right, from -1 to 0.5.
    EXPECT_EQ(repsOf({0.5, 0}), 0); // not far enough
}

TEST_F(CrazyMotionDetectorTest, CanPretend) {
    detector->triggerAutoEvent = true;
    detector->autoEventInterval = 0.5f;
    // In 1.2 seconds there is room for two intervals of 0.5 but not for three.
    for (int i = 0; i < 12; ++i)
        world.Step(0.1f);
    ASSERT_EQ(detections.size(), 2u);
    EXPECT_EQ(detections[0].curEnergy, 100);
}

TEST_F(MotionDetectorsTest, AStrokeInTheRightDirectionHasOneNumber) {
    DirectionalMotionDetector& detector =
        ActiveScene().Add("Detector").Add<DirectionalMotionDetector>([this](auto& added) {
            added.cvDetectionManager = manager;
            added.nodeIndex = Pose::kLeftWristNodeIndex;
            // Its length of 3 must not change the result.
            added.direction = {0, -3}; // up
            added.validTimeWindow = 0.25;
        });
    DirectionalMotionDetection latest;
    detector.captureDetection.Subscribe(
        detector, [&](const DirectionalMotionDetection& detection) { latest = detection; });
    world.Step(0);

    struct Step {
        double yInches;
        bool hasEnoughMotion;
        int id;
    };
    // From 20 to 15 is exactly the threshold of 5, which isn't enough. At 11 the 20 is too old,
    // and 4 inches from 15 end the stroke. The way to 5 is then a new one, and staying there keeps
    // its number.
    for (const Step& step : {Step {20, false, 0}, {15, false, 0}, {13, true, 1}, {11, false, 1}, {5, true, 2},
             {5, true, 2}, {30, false, 2}}) {
        MoveTo(0, step.yInches);
        EXPECT_EQ(latest.hasEnoughMotion, step.hasEnoughMotion) << step.yInches;
        EXPECT_EQ(latest.continuousDetectionId, step.id) << step.yInches;
    }
    // The best start is the 30 just before, at pixel row 80.
    MoveTo(0, 20);
    EXPECT_DOUBLE_EQ(latest.projectionInInches, 10);
    EXPECT_EQ(latest.startPt, glm::vec2(100, 80));
    EXPECT_EQ(latest.endPt, glm::vec2(100, 60));
}
