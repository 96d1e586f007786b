#pragma once

#include "pose/BallFlowDetection.h"

namespace cv {
class Mat;
}
class BallDetectionConfig;
class PoseDetection;

// Finds the ball in every frame and follows it. For the main thread.
class BallDetectionEngine {
public:
    BallDetectionEngine(const BallDetectionConfig& config, bool enablePerformanceLogs);

    // The newest detection of the players, which may be some frames old; none before the first.
    void Process(const cv::Mat& frame, double frameTime, const PoseDetection* poseDetection);

    const std::map<int, std::shared_ptr<ObjectFlow>>& GetBallFlows() const;
    BallFlowDetection Result() const;

    void DrawOnDebugFrame(cv::Mat& debugFrame) const;
    std::vector<std::string> DebugLines() const;
};
