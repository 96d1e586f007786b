/*
 * Shows made-up poses to two detectors of one player, one for low and one for high jumps, and
 * records in a string which of them reports. The last test feeds poses to the position tracker
 * instead.
 */
#include "games/jump/detection/CollisionBasedJumpDetector.h"

#include "engine/scene/Ref.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "games/jump/detection/CollisionBasedJumpDetectorDebouncer.h"
#include "games/jump/detection/PoseNodeHorizontalPositionTracker.h"
#include "pose/testing/TestPlayers.h"
#include "pose/testing/TestPoses.h"

#include <gtest/gtest.h>

#include <string>

namespace BunnyHop {

struct CollisionJumps : TestPlayers {
    CollisionJumps() {
        ActiveScene().Add("Player", [this](SceneObject& object) {
            PoseFollower& follower = PlayerTemplate().Instantiate(object);
            follower.cvDetectionManager = manager;
            follower.videoFrameTransform = UIRectangle::On(object.Add("Picture"));
            follower.videoFrameTransform->SetSize({32.0f / 9, 2});
            low = AddCollisionJumpDetector(object, follower, 0.06f);
            high = AddCollisionJumpDetector(object, follower, 0.2f);
        });
        low->onJumpDetected.Subscribe(*low, [this] { heard += 'l'; });
        high->onJumpDetected.Subscribe(*high, [this] { heard += 'h'; });
    }

    // Heights of the chest above its rest, in pixels of about 2 cm.
    void Move(const std::vector<int>& heights) {
        for (const int height : heights)
            Show(StandingPose({128, 50 - height}, 1.27), 0.04f);
    }

    Ref<CollisionBasedJumpDetector> low;
    Ref<CollisionBasedJumpDetector> high;
    std::string heard;
};

TEST_F(CollisionJumps, CountOnceTheRestingHeightIsKnown) {
    // The jump of 15 comes before 60 heights are known, so it isn't reported. The 60 poses at rest
    // then replace every height in the ring.
    Move({0, 0, 15, 0, 0});
    Move(std::vector(60, 0));
    EXPECT_EQ(heard, "");
    EXPECT_NEAR(low->averageY(), 94.0f / 72, 1e-4f);

    // The 2 stays under the low trigger, and 5, 6, 5 enter it once. The last rise enters the low
    // one at 5 and the high one at 14, about 28 cm.
    Move({2, 0, 0, 5, 6, 5, 0, 0, 5, 14, 5, 0});
    EXPECT_EQ(heard, "llh");
    EXPECT_NEAR(low->averageY(), 94.0f / 72, 1e-4f); // jumps are trimmed off
}

TEST_F(CollisionJumps, TheDebouncerKeepsTheLastOfCloseReports) {
    auto& debouncer = ActiveScene().Add<CollisionBasedJumpDetectorDebouncer>();
    debouncer.detectors = {low, high};
    debouncer.debouncingMilliseconds = {300, 100};
    Move(std::vector(62, 0));
    // The high report comes two poses, or 0.08 s, after the low one and cancels it.
    Move({5, 5, 14, 5, 0, 0, 0, 0, 0, 0, 0, 0});
    EXPECT_EQ(heard, "h");
    // These four poses last 0.16 s, less than the low detector's 0.3 s. The eight after them let
    // it run out.
    Move({5, 0, 0, 0});
    EXPECT_EQ(heard, "h");
    Move(std::vector(8, 0));
    EXPECT_EQ(heard, "hl");
}

TEST_F(CollisionJumps, ThePositionIsTheWeightedMeanOfTheGroupsThatAreSeen) {
    auto& tracker = ActiveScene().Add<PoseNodeHorizontalPositionTracker>();
    tracker.cvDetectionManager = manager;
    tracker.projectionRect = UIRectangle::On(ActiveScene().Add("Projection"));
    tracker.projectionRect->SetSize({256, 1});
    tracker.nodeConfigs = {{{PoseNode::RightHip, PoseNode::LeftHipN}, 2}, {{PoseNode::Chest}, 1}};

    const auto pose = StandingPose({100, 50}, 1);
    pose->nodes[Pose::kChestNodeIndex].x = 130;
    Show(pose);
    // The hips at 100 count twice and the chest at 130 once: (2 * 100 + 130) / 3 = 110, less half
    // the width.
    EXPECT_NEAR(tracker.xPos, 110 - 128, 1e-6);
    pose->nodes[Pose::kChestNodeIndex].isDetected = false;
    Show(pose);
    // Without a player the last position stays.
    Show(nullptr);
    EXPECT_NEAR(tracker.normalizedXPos, 100.0 / 256, 1e-6);
}

} // namespace BunnyHop
