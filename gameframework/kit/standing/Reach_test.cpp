/*
 * Checks how Reach spreads places and shortens runs for poses of a given scale. Both helpers make
 * a new Reach for each call, so no average carries over from one check to the next.
 */
#include "gameframework/kit/standing/Reach.h"

#include "pose/testing/TestPoses.h"

#include <gtest/gtest.h>

TEST(ReachTest, SpreadsThingsAroundABodyThatIsLarge) {
    const glm::vec3 usual(-0.4f, 0.7f, 0);
    const auto placeFor = [&](double pixelsPerInch) {
        Reach reach;
        reach.Add(*StandingPose({128, 40}, pixelsPerInch), 144);
        return reach.Place(usual, -0.9f);
    };
    EXPECT_EQ(Reach().Place(usual, -0.9f), usual); // nobody was seen yet

    constexpr double usualScale = 1.32; // 3.1 m away
    EXPECT_NEAR(placeFor(usualScale).x, -0.4f, 0.02f);
    EXPECT_NEAR(placeFor(1.2 * usualScale).x, -0.3f, 0.02f);
    EXPECT_NEAR(placeFor(1.2 * usualScale).y, 0.6f, 0.02f);
    EXPECT_EQ(placeFor(0.8 * usualScale), usual);
    EXPECT_NEAR(placeFor(5 * usualScale).x, -0.25f, 0.02f); // and no farther
}

TEST(ReachTest, RunsAreNoLongerForWhoIsFarAway) {
    const auto runFor = [](double pixelsPerInch) {
        Reach reach;
        reach.Add(*StandingPose({128, 40}, pixelsPerInch), 144);
        return reach.Run(1.5f);
    };
    EXPECT_EQ(Reach().Run(1.5f), 1.5f); // nobody was seen yet
    // At 2 pixels to an inch the player looks larger than usual, but the run does not grow.
    EXPECT_EQ(runFor(2), 1.5f);
    // The player looks 1 / 1.5 as large as usual, so a run of 1.5 becomes 1.
    EXPECT_NEAR(runFor(1.32 / 1.5), 1, 0.01f);
}
