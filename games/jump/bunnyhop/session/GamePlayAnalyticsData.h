#pragma once

#include "engine/storage/Json.h"

#include <map>
#include <string>
#include <vector>

namespace BunnyHop {

// Times are seconds since the set-up ended.
struct GamePlayJumpData {
    float time = 0;
    float speed = 0;
};

struct GamePlayPoseData {
    float time = 0;
    glm::vec2 position {0}; // of the chest, in shares of the picture
    float posePixelsPerInch = 0;
    int poseCount = 0;
    bool headDetected = false;
    bool chestDetected = false;
    bool hipDetected = false;
};

// How well the player was seen during a run.
struct AggregatedDetectionMetrics {
    std::vector<GamePlayJumpData> jumps;
    std::vector<GamePlayPoseData> poses;
    int totalFrames = 0;
    int detectedFrames = 0;
    float gameDuration = 0;
    int shakyPoseFrameCount = 0;

    // A quantile of the speeds; between two jumps, their midpoint.
    float FindSpeedForElementAt(float fraction) const;
    float medianJumpSpeed() const { return FindSpeedForElementAt(0.5f); }
    float p25JumpSpeed() const { return FindSpeedForElementAt(0.25f); }
    float p75JumpSpeed() const { return FindSpeedForElementAt(0.75f); }
    Json analyticsProperties() const;
};

// What is measured during one run.
struct GamePlayAnalyticsData {
    double setupStartTime = 0; // real seconds
    double setupEndTime = 0;
    bool setupSuccess = false;
    int shakyPoseFrameCount = 0;
    float levelProgress = 0;
    std::vector<GamePlayJumpData> jumps = {};
    std::vector<GamePlayPoseData> poses = {};
    int detectedFrames = 0;
    int totalFrames = 0;
    std::map<std::string, AggregatedDetectionMetrics> aggredatedData = {};

    float setupDuration() const { return float(setupEndTime - setupStartTime); }
    float secondsSinceSetup() const;

    void ComputeAggregatedData(); // once; throws std::logic_error after that
    Json analyticsProperties() const;
};

} // namespace BunnyHop
