/*
 * Loads the testbeds without a camera and feeds them made-up poses. The fixture's Show raises one
 * pose and waits for one frame of 0.05 seconds, so a number of frames is also a time. The tests
 * then compare labels, dots and the detector's state with values worked out by hand.
 */
#include "games/jump/testbed/JumpTestbeds.h"

#include "engine/core/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/jump/detection/GraphRenderer.h"
#include "games/jump/detection/JumpDetectionConfig.h"
#include "games/jump/detection/PoseVelocityTracker.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"
#include "games/jump/testbed/JumpTestbedUI.h"
#include "games/jump/testbed/PointPlotter.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/Pose.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gtest/gtest.h>

namespace BunnyHop {

struct JumpTestbed : TestGameScene {
    JumpTestbed() : TestGameScene(AddJumpTestbeds) {
        LeaveOutDetection();
        person.frameSeconds = 0.05f;
    }

    // With one pixel to the inch, distances in pixels can be read as inches. The pose belongs to
    // player 0, the one whom the plotter follows.
    void Show(cv::Point chest) {
        PoseDetection detection {.frameSize = {256, 144}};
        detection.playerPoseByPlayerIndex = {PlayerPose {StandingPose(chest, 1), Now().realSeconds()}};
        detection.playerPoseByPlayerIndex[0]->pose->pixelsPerInch = 1;
        Find<CvDetectionManager>()->capturePoseDetection.Raise(detection);
        person.WaitForFrame();
    }
};

TEST_F(JumpTestbed, MarksTheRightDotAfterScrollingAndTunesTheProfile) {
    Load("ZedudeJumpTestbed");
    const JumpTestbedUI& panel = *Find<JumpTestbedUI>();
    const VelocityBasedJumpDetector& detector = *panel.velocityBasedJumpDetector;
    panel.jumpThreshold->changed.Raise(0.5f);
    EXPECT_EQ(panel.jumpThresholdSliderText->text(), "Threshold: 0.5 m/s");
    // Standing still for 70 frames takes 3.5 seconds, longer than the graph's 3, so old dots have
    // already dropped out when the jump comes.
    for (int frame = 0; frame < 70; ++frame)
        Show({128, 60});
    // Two inches in 0.05 seconds are about 1 m/s, above the 0.5 set before. The loop ends with the
    // detection, so the newest dot is the jump's.
    for (int height = 2; height < 20 && !detector.jumping; height += 2) // too slow for the usual threshold
        Show({128, 60 - height});
    ASSERT_TRUE(detector.jumping);

    const GraphRenderer& graph = *detector.poseVelocityTracker->velocityGraph;
    // Three seconds hold 60 steps of 0.05, thus 61 dots; the limit leaves room for one more.
    EXPECT_LT(graph.dots().size(), 63u);
    EXPECT_EQ(graph.dots().back().style.color, Look::lime);
    person.Tap("FixedWindow");
    EXPECT_EQ(detector.jumpDetectionConfigs[0].detectionSamplingMode, DetectionSamplingMode::FixedSample);
}

TEST_F(JumpTestbed, AFullGraphDropsOneValueForEachNewOne) {
    GraphRenderer& graph = ActiveScene().Add("Graph").Add<GraphRenderer>();
    graph.xAxisLength = 2;
    // The times run from 0 to 2.05. An axis of 2 seconds holds 41 of them, from 0.05 on, so the
    // first is dropped.
    for (int i = 0; i < 42; ++i)
        graph.AddValue({i * 0.05, 0});
    EXPECT_EQ(graph.dots().size(), 41u);
}

TEST_F(JumpTestbed, ThePlotterMeasuresSwings) {
    Load("PosePointPlotter");
    PointPlotter& plotter = *Find<PointPlotter>();
    plotter.slotCount = 3;
    // The chest swings 40 inches, which the average over eight frames cuts to 24. The smoothed
    // turns fall on frames 13, 24, 33 and 44, which makes four changes. The last swing takes 11
    // frames or 0.55 seconds, hence (100 - 55) / 10 = 4.5.
    for (int frame = 0; frame < 50; ++frame) // a triangle wave with ten frames from end to end
        Show({100 + 4 * std::abs(frame % 20 - 10), 60});
    EXPECT_EQ(plotter.label3->text(), "changes: 4");
    EXPECT_EQ(plotter.label1->text(), "(vel: 4.5, amp: 24)"); // smoothed, it rests for a frame at each end
    EXPECT_EQ(plotter.pointXPositions.size(), 3u);
}

} // namespace BunnyHop
