/*
 * Tests how poses are assigned to players, from the bare choice of links through the scores to the
 * weight of continuity, and then the histories and averages that work over time. Poses come from
 * StandingPose, so place and scale are known exactly.
 */
#include "pose/common/AccumulativeNumber.h"
#include "pose/common/SignalHistory.h"
#include "pose/testing/TestPoses.h"
#include "pose/tracking/PlayerTrackingUtils.h"

#include <gtest/gtest.h>

static const cv::Size frameSize(256, 144);

TEST(TrackingUtils, TheBestLinksWin) {
    // Slot 0 takes pose 0, so slot 1 has to take the other one.
    const std::vector<TrackingLink> links =
        TrackingUtils::GetMatchFromLinks({{1, 1, 0.5}, {0, 0, 0.9}, {0, 1, 0.3}, {1, 0, 0.6}});
    // After 0.9 the link with 0.6 falls, as pose 0 is taken. 0.5 holds, and 0.3 finds both ends
    // taken.
    ASSERT_EQ(links.size(), 2u);
    EXPECT_EQ(std::pair(links[0].index1, links[0].index2), std::pair(0, 0));
    EXPECT_EQ(std::pair(links[1].index1, links[1].index2), std::pair(1, 1));
}

TEST(TrackingUtils, RejectedPairsAreNoMatch) {
    const auto areEqual = [](int a, int b) { return MatchResult {a == b, 1}; };
    const std::vector<TrackingLink> links =
        TrackingUtils::GetMatch(std::vector {1, 2, 3}, std::vector {5, 3}, areEqual);
    ASSERT_EQ(links.size(), 1u);
    // The links name places, not values: 3 is at place 2 in the first list and at 1 in the second.
    EXPECT_EQ(std::pair(links[0].index1, links[0].index2), std::pair(2, 1));
}

TEST(PlayerTracking, StrategiesScorePlaceAndSize) {
    using PlayerTrackingUtils::MatchScoreBetweenPoseAndPlayerInfo;
    const auto score = [](const Pose& pose, PlayerTrackingStrategy strategy) {
        return MatchScoreBetweenPoseAndPlayerInfo({0.5, 0.5}, pose, frameSize, strategy);
    };
    // 4 pixels per inch are ideal for half a body and more than the 2.15 for a full one, which
    // costs nothing. So one pose is ideal for both.
    const std::shared_ptr<Pose> ideal = StandingPose({128, 72}, 144 / 36.0);
    // 30 / 256 is about 0.12, nearly two sigmas of 0.2 from the middle.
    const std::shared_ptr<Pose> aside = StandingPose({30, 72}, 144 / 36.0);
    // 1 pixel per inch is less than half of even the full body's ideal.
    const std::shared_ptr<Pose> small = StandingPose({128, 72}, 1);
    for (const PlayerTrackingStrategy strategy : {PlayerTrackingStrategy::PositionAndIdealFullBodyScale,
             PlayerTrackingStrategy::PositionAndIdealHalfBodyScale}) {
        EXPECT_NEAR(score(*ideal, strategy), 1, 0.01);
        EXPECT_LT(score(*aside, strategy), 0.8);
        EXPECT_LT(score(*small, strategy), 0.8);
    }
    for (const PlayerTrackingStrategy strategy : {PlayerTrackingStrategy::IdealHalfBodyScale,
             PlayerTrackingStrategy::IdealFullBodyScale, PlayerTrackingStrategy::AlwaysLargest}) {
        // These strategies ignore the place, so the scores are exactly equal.
        EXPECT_EQ(score(*ideal, strategy), score(*aside, strategy));
        EXPECT_GT(score(*ideal, strategy), score(*small, strategy));
        // A pose that was never measured must not win by size.
        EXPECT_EQ(score(Pose(), strategy), 0);
    }
    EXPECT_THROW(score(*ideal, PlayerTrackingStrategy(9)), std::out_of_range);
}

TEST(PlayerTracking, ContinuityCountsAsMuchAsTheSceneWants) {
    PlayerPoseFlow flow {{0.5, 0.5}, History<PlayerPose>(3)};
    // Far left of the expected middle, so that place and continuity favor different poses.
    flow.poseFlow.Add({StandingPose({60, 72}, 2)}, 1);
    const std::shared_ptr<Pose> continued = StandingPose({62, 72}, 2);
    const std::shared_ptr<Pose> inTheMiddle = StandingPose({128, 72}, 2);
    const auto isContinued = [&](float rate) {
        const PlayerTrackingConfig config {.consistencyRateForPositionAndScale = rate};
        const auto score = [&](const Pose& pose) {
            return PlayerTrackingUtils::MatchPoseToPlayerPoseFlow(flow, pose, frameSize, config).matchScore;
        };
        return score(*continued) > score(*inTheMiddle);
    };
    // Without continuity the pose at 128 / 256 = 0.5 wins, exactly where the player is expected.
    EXPECT_FALSE(isContinued(0));
    // Now 2 pixels from the last pose count against 68, with a sigma of 25.6.
    EXPECT_TRUE(isContinued(1));
}

TEST(History, KeepsAWindowOfTime) {
    History<std::string> history(3);
    history.Add("old", 6.9);
    history.Add("edge", 7);
    // A second item for the same time is dropped, and the first one stays.
    history.Add("ignored", 7);
    history.Add("new", 10);
    // The window reaches from 7 to 10 with its edge included, so only 6.9 falls out.
    history.UpdateCurrentFrameTime(10);
    ASSERT_EQ(history.ItemsFromNewToOld().size(), 2u);
    EXPECT_EQ(history.ItemsFromNewToOld()[0].item, "new");
    EXPECT_EQ(history.ItemsFromNewToOld()[1].item, "edge");
    EXPECT_EQ(history.TimeSpan(), 3);
}

TEST(SignalHistory, TellsTheLastChangeOfTheCurrentFrame) {
    SignalHistory signal(3);
    signal.AddNewVal(5, 1.0);
    signal.UpdateCurrentFrameTime(1.0);
    // A first value has nothing to differ from.
    EXPECT_FALSE(signal.GetCurrentValDiff().hasDiff);
    signal.AddNewVal(8, 1.1);
    signal.UpdateCurrentFrameTime(1.1);
    EXPECT_TRUE(signal.GetCurrentValDiff().hasDiff);
    EXPECT_EQ(signal.GetCurrentValDiff().diff, 3);
    EXPECT_EQ(signal.GetCurrentValDiff().previousFrameTime, 1.0);
    // -1 takes the whole history, (5 + 8) / 2. The next line looks back just 0.05 seconds and
    // finds only the 8.
    EXPECT_EQ(signal.AvgValue(-1), 6.5);
    EXPECT_EQ(signal.AvgValue(0.05), 8);
    // Time moves on without a new value, so the change belongs to an earlier frame.
    signal.UpdateCurrentFrameTime(1.2);
    EXPECT_FALSE(signal.GetCurrentValDiff().hasDiff);
}

TEST(AccumulativeNumber, ForgetsTheOldest) {
    AccumulativeNumber number(2);
    EXPECT_EQ(number.Average(), 0);
    for (const double value : {100, 1, 3})
        number.Add(value);
    // Only two numbers are kept: 100 is gone, and (1 + 3) / 2 = 2.
    EXPECT_EQ(number.Average(), 2);
}
