/*
 * Turns the raw samples of a run into the numbers that are reported. ComputeAggregatedData copies
 * the samples and counters into a snapshot together with the time passed since the set-up, and
 * analyticsProperties writes each snapshot out as JSON. It has to be computed first, or the
 * detection metrics are missing from the result.
 */
#include "games/jump/bunnyhop/session/GamePlayAnalyticsData.h"

#include "engine/core/Time.h"

#include <algorithm>
#include <cmath>

namespace BunnyHop {

// A run without frames or duration gives 0; the division would give NaN or infinity, for which
// JSON has no number.
static float Ratio(float part, float whole) { return whole == 0 ? 0 : part / whole; }

// The field may be a member pointer or a function, as std::invoke takes both. A bool adds 1 or 0,
// so its mean is a share: true in 3 of 4 poses gives 0.75.
template <class Record, class Field> static float MeanOf(const std::vector<Record>& records, Field field) {
    double sum = 0;
    for (const Record& record : records)
        sum += std::invoke(field, record);
    return records.empty() ? 0 : float(sum / double(records.size()));
}

float AggregatedDetectionMetrics::FindSpeedForElementAt(float fraction) const {
    if (jumps.empty())
        return 0;
    // Sorts a copy, so the jumps themselves stay in order of time.
    std::vector<GamePlayJumpData> sorted = jumps;
    std::ranges::sort(sorted, {}, &GamePlayJumpData::speed);
    // Speeds 1, 2, 3, 4 at 0.25 give rank 0.75, so elements 0 and 1 are averaged to 1.5. With five
    // jumps the rank is exactly 1, and both indices name the same element. The fraction must lie
    // between 0 and 1, or the index leaves the vector.
    const float rank = float(sorted.size() - 1) * fraction;
    return (sorted[std::size_t(std::floor(rank))].speed + sorted[std::size_t(std::ceil(rank))].speed) / 2;
}

Json AggregatedDetectionMetrics::analyticsProperties() const {
    glm::vec2 movement(0);
    // Adds up the path, not the distance from the start: x going 0.5, 0.6, 0.5 counts as 0.2.
    // Fewer than two poses give 0.
    for (std::size_t i = 1; i < poses.size(); ++i)
        movement += glm::abs(poses[i].position - poses[i - 1].position);
    const auto hasSeveralPlayers = [](const GamePlayPoseData& pose) { return pose.poseCount > 1; };

    return {
        {"total_jump", jumps.size()},
        {"jump_per_second", jumps.empty() ? 0 : float(jumps.size()) / gameDuration},
        {"avg_jump_speed", MeanOf(jumps, &GamePlayJumpData::speed)},
        {"p50_jump_speed", medianJumpSpeed()},
        {"p25_jump_speed", p25JumpSpeed()},
        {"p75_jump_speed", p75JumpSpeed()},
        {"total_horizontal_movement", movement.x},
        {"total_vertical_movement", movement.y},
        {"avg_pose_pixel_per_inch", MeanOf(poses, &GamePlayPoseData::posePixelsPerInch)},
        {"multi_pose_rate", MeanOf(poses, hasSeveralPlayers)},
        {"head_detected_rate", MeanOf(poses, &GamePlayPoseData::headDetected)},
        {"chest_detected_rate", MeanOf(poses, &GamePlayPoseData::chestDetected)},
        {"hip_detected_rate", MeanOf(poses, &GamePlayPoseData::hipDetected)},
        {"total_pose_frames", poses.size()},
        {"pose_frame_per_second", Ratio(float(poses.size()), gameDuration)},
        {"detected_frames", detectedFrames},
        {"total_frames", totalFrames},
        {"frame_per_second", Ratio(float(detectedFrames), gameDuration)},
        {"pose_detected_rate", Ratio(float(detectedFrames), float(totalFrames))},
        {"shaky_pose_frames", shakyPoseFrameCount},
        {"shaky_pose_rate", Ratio(float(shakyPoseFrameCount), float(detectedFrames))},
    };
}

float GamePlayAnalyticsData::secondsSinceSetup() const { return float(Now().realSeconds() - setupEndTime); }

void GamePlayAnalyticsData::ComputeAggregatedData() {
    // Filled by position, so the values must keep the order of the struct's fields; several are
    // numbers that could be swapped unnoticed.
    const AggregatedDetectionMetrics metrics {
        jumps, poses, totalFrames, detectedFrames, secondsSinceSetup(), shakyPoseFrameCount};
    // emplace leaves an existing entry as it is and reports false, so the first snapshot survives
    // the throw.
    if (!aggredatedData.emplace("detection_metrics", metrics).second)
        throw std::logic_error("The detection metrics of this run are there already");
}

Json GamePlayAnalyticsData::analyticsProperties() const {
    Json properties {{"bunny_hop_setup", {{"setup_time", setupDuration()}, {"setup_success", setupSuccess}}},
        {"bunny_hop_level_progress", levelProgress}};
    for (const auto& [key, metrics] : aggredatedData)
        properties[key] = metrics.analyticsProperties();
    return properties;
}

} // namespace BunnyHop
