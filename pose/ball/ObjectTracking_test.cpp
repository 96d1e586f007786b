/*
 * Passes made-up detections through the tracking and checks which flow each lands in, then looks
 * at the search region around a player and at the history of a single flow. The fixture keeps
 * flows and flowCount from one See to the next, as ids and matches depend on the earlier frames.
 */
#include "pose/ball/BallDetectionUtils.h"
#include "pose/ball/ObjectTrackingUtils.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

// x and y are the centre, so the rect begins half a size before them: 51 gives 41.
static ObjectDetection BallAt(double x, double y, double size = 20) {
    return {cv::Rect2d(x - size / 2, y - size / 2, size, size), 0.9};
}

class ObjectTracking : public testing::Test {
protected:
    void See(double frameTime, const ObjectDetectionResult& balls) {
        ObjectTrackingUtils::UpdateObjectFlow(flows, balls, flowCount, frameTime);
    }

    std::vector<int> Ids() const {
        std::vector<int> ids;
        for (const auto& [id, flow] : flows)
            ids.push_back(id);
        return ids;
    }

    ObjectFlows flows;
    int flowCount = 0;
};

TEST_F(ObjectTracking, FollowsEachBallUntilItIsGone) {
    See(0, {BallAt(50, 50), BallAt(200, 50)});
    See(0.1, {BallAt(198, 52), BallAt(51, 48)}); // in another order
    EXPECT_EQ(flows[0]->LatestItem()->detection.rect.x, 41);
    EXPECT_EQ(flows[1]->LatestItem()->detection.rect.x, 188);
    EXPECT_NEAR(flows[0]->LatestItem()->yChangeRatio, 0.1, 1e-6);

    // 30 is 1.5 times the average of 20, just within the limit. The average is then 23.3, and 38
    // is 1.63 times that, so flow 2 begins.
    See(0.2, {BallAt(50, 50, 30)}); // may be the same ball
    See(0.3, {BallAt(50, 50, 38)}); // cannot be
    EXPECT_THAT(Ids(), testing::ElementsAre(0, 1, 2));
    // Flow 1 was last seen at 0.1, which is half a second ago here and more than that at 0.61.
    See(0.6, {});
    EXPECT_THAT(Ids(), testing::ElementsAre(0, 1, 2));
    See(0.61, {BallAt(500, 50)}); // as far away as it may be, if it has the size
    EXPECT_THAT(Ids(), testing::ElementsAre(0, 2));
    EXPECT_EQ(flows[0]->ItemCount(), 4);
    See(5, {BallAt(500, 50)});
    EXPECT_EQ(flows[0]->ItemCount(), 1); // the others are too old
    EXPECT_EQ(flows[0]->LatestItem()->yChangeRatio, 0);
}

// Where a ball may be next depends on whether it bounces.
TEST_F(ObjectTracking, ABouncingBallKeepsItsColumn) {
    for (int i = 0; i < 10; ++i)
        See(0.03 * i, {BallAt(100, i % 2 ? 60 : 120)});
    EXPECT_GT(flows[0]->RecentAvgMoveRate(), 1);
    // The ball was last at (100, 60). The one at (180, 60) is nearer, with 80 pixels against 100,
    // but its distance is all sideways, which is what counts for a moving ball.
    See(0.3, {BallAt(180, 60), BallAt(102, 160)});
    EXPECT_EQ(flows[0]->LatestItem()->detection.rect.x, 92);
    EXPECT_EQ(flows[1]->LatestItem()->detection.rect.x, 170);
}

TEST_F(ObjectTracking, TheBallBelongsToTheNearestBody) {
    PoseDetection detection;
    // The ball in column 150 is 40 columns from the last player's chest and 90 from the first
    // one's; the empty slot between them is passed over.
    detection.playerPoseByPlayerIndex = {PlayerPose {StandingPose({60, 40}, 1.5), 1, 0}, std::nullopt,
        PlayerPose {StandingPose({190, 40}, 1.5), 1, 2}};
    See(1, {BallAt(150, 80)});
    flows[0]->AttachPlayerInfoIfPossible(0.9, detection); // another frame
    EXPECT_FALSE(flows[0]->LatestItem()->playerPose);
    flows[0]->AttachPlayerInfoIfPossible(1, detection);
    EXPECT_EQ(flows[0]->LatestItem()->playerPose->playerIndex, 2);
}

TEST(BallDetectionUtils, LooksAroundThePlayer) {
    const auto regionAround = [](cv::Point chest, double pixelsPerInch) {
        const PlayerPose player {StandingPose(chest, pixelsPerInch)};
        return cv::Rect(BallDetectionUtils::ComputeBallDetectionRoi({640, 360}, &player));
    };
    const cv::Rect wholeFrame(0, 0, 640, 360);
    EXPECT_EQ(BallDetectionUtils::ComputeBallDetectionRoi({640, 360}, nullptr), cv::Rect2d(wholeFrame));
    const cv::Rect region = regionAround({320, 110}, 2);
    EXPECT_NEAR(region.width, 241, 4);
    EXPECT_NEAR(region.x + region.width / 2, 320, 2);
    // Half of the 241 on the right and the 30 columns on the left leave about 150.
    EXPECT_LT(regionAround({30, 110}, 2).width, 160); // without what is outside
    EXPECT_EQ(regionAround({320, 110}, 1), wholeFrame);
}

TEST(ObjectFlow, GivesItsOldestAndItsNewestItems) {
    ObjectFlow flow(0);
    EXPECT_FALSE(flow.EarliestItem());
    for (const double time : {1, 2, 3})
        flow.AddItem({.frameTime = time});
    EXPECT_EQ(flow.EarliestItem()->frameTime, 1);
    EXPECT_EQ(flow.LatestItems(10).size(), 3u);
    const std::vector<ObjectFlowItem> latest = flow.LatestItems(2);
    ASSERT_EQ(latest.size(), 2u);
    EXPECT_EQ(latest[0].frameTime, 3);
    EXPECT_EQ(latest[1].frameTime, 2);
}
