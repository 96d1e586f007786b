/*
 * Raises made-up poses through the event that the estimator follows and checks the standing
 * rectangle it answers with. Each call of Detect is one captured frame, shifted up for a jump or
 * with its box moved down for a squat. Expected values are in world units, 200 pixels to one. The
 * last test checks the random sample alone.
 */
#include "gameframework/kit/standing/StandingHeightEstimatorImpl.h"

#include "engine/testing/TestWorld.h"
#include "engine/ui/UIRectangle.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

namespace Helper {

// A frame is 400 pixels high and 2 in the world.
struct StandingHeight : testing::Test {
    StandingHeight() {
        UIRectangle& frame = UIRectangle::On(ActiveScene().Add("Frame"));
        frame.SetSize({4, 2});
        estimator.Follow(poses, frame);
        estimator.didCalculateStandingHeight.Subscribe(estimator, [this](int) { ++reports; });
    }

    // The player is 76 inches tall, at 4 pixels each; standing, the floor is 38 pixels up.
    void Detect(int jumpPixels, int squatPixels = 0) {
        const std::shared_ptr<Pose> pose = StandingPose({400, 100 - jumpPixels}, 4);
        pose->pixelsPerInch = 4;
        pose->rawBox->y += squatPixels;
        PoseDetection detection;
        detection.frameSize = {800, 400};
        detection.playerPoseByPlayerIndex = {PlayerPose {.pose = pose}};
        poses.Raise(detection);
    }

    // Comes before the estimator, whose initializer adds it to the active scene: members are built
    // in this order.
    TestWorld world;
    Event<PoseDetection> poses;
    StandingHeightEstimatorImpl& estimator = ActiveScene().Add<StandingHeightEstimatorImpl>();
    int reports = 0;
};

TEST_F(StandingHeight, IsNotMisledByJumpsAndSquats) {
    Detect(0);
    Detect(0, 160); // the head is in the lower half
    EXPECT_FALSE(estimator.GetPlayerStandingRect(0.5f));
    for (int i = 0; i < 100; ++i) {
        Detect(0);
        Detect(40);
        Detect(0, 60);
    }
    // Of 302 frames about a third each are jumps and squats. 38 / 200 is 0.19, 76 * 4 / 200 is
    // 1.52, and half the width of 0.76 lies left of the centre.
    const Rect standing = estimator.GetPlayerStandingRect(0.5f).value();
    EXPECT_NEAR(standing.min.y, 0.19f, 0.01f);
    EXPECT_NEAR(standing.height(), 1.52f, 0.02f);
    EXPECT_NEAR(standing.min.x, -0.38f, 0.01f);
    EXPECT_EQ(reports, 1);
}

TEST_F(StandingHeight, IsNeverThatOfACrouch) {
    Detect(0, 100);
    Detect(0, 100);
    // The crouch leaves 304 - 100 = 204 pixels, or 1.02, but 1.75 metres are expected as the
    // least: about 1.38.
    EXPECT_NEAR(estimator.GetPlayerStandingRect(0)->height(), 1.75f * 39.37f * 4 / 200, 0.01f);
}

TEST(ReservoirRandomSample, HoldsEarlyAndLateItemsAlike) {
    TestWorld world;
    ReservoirRandomSample<int> sample(200);
    for (int i = 0; i < 2000; ++i)
        sample.Add(i);
    EXPECT_EQ(sample.Count(), 200u);
    // Half of the numbers are below 1000, so about 100 of the 200 kept should be. Keeping just the
    // first items would give 200, just the last ones 0.
    EXPECT_NEAR(std::count_if(sample.begin(), sample.end(), [](int item) { return item < 1000; }), 100, 25);
}

} // namespace Helper
