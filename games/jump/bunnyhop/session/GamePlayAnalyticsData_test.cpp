/*
 * Checks the figures of one made-up run against values worked out by hand, then those of a run
 * without duration.
 */
#include "games/jump/bunnyhop/session/GamePlayAnalyticsData.h"

#include <gtest/gtest.h>

#include <cmath>

namespace BunnyHop {

TEST(DetectionMetrics, TellHowFastThePlayerJumpedAndHowWellHeWasSeen) {
    // Four jumps in 8 seconds make 0.5 a second. The shaky rate is 1 of the 4 detected frames, not
    // of all 16.
    AggregatedDetectionMetrics metrics {.jumps = {{0, 4}, {0, 3}, {0, 2}, {0, 1}},
        .poses = {{0, {0.1f, 0.5f}, 1, 1, true, true, false}, {0, {0.3f, 0.5f}, 2, 2, false, true, true}},
        .totalFrames = 16,
        .detectedFrames = 4,
        .gameDuration = 8,
        .shakyPoseFrameCount = 1};
    const Json properties = metrics.analyticsProperties();
    for (const auto& [name, value] :
        {std::pair("jump_per_second", 0.5f), {"avg_jump_speed", 2.5f}, {"p25_jump_speed", 1.5f},
            {"p75_jump_speed", 3.5f}, {"total_horizontal_movement", 0.2f}, {"multi_pose_rate", 0.5f},
            {"chest_detected_rate", 1}, {"pose_detected_rate", 0.25f}, {"shaky_pose_rate", 0.25f}})
        EXPECT_FLOAT_EQ(properties[name].get<float>(), value) << name;

    // Without a duration the jump rate is infinite, but the frame rate is 0.
    metrics.gameDuration = 0;
    EXPECT_TRUE(std::isinf(metrics.analyticsProperties()["jump_per_second"].get<float>()));
    EXPECT_EQ(metrics.analyticsProperties()["frame_per_second"], 0);
}

} // namespace BunnyHop
