#pragma once

#include "pose/ball/BallDetector.h"
#include "pose/ball/BallFlowDetection.h"
#include "pose/ball/ObjectTrackingUtils.h"

class BallDetectionConfig;

// Finds the ball in every frame and follows it. For the main thread.
class BallDetectionEngine {
public:
    BallDetectionEngine(const BallDetectionConfig& config, bool enablePerformanceLogs);

    // The newest detection of the players, which may be some frames old; none before the first.
    void Process(const cv::Mat& frame, double frameTime, const PoseDetection* poseDetection);

    const ObjectFlows& GetBallFlows() const { return ballFlowById_; }
    BallFlowDetection Result() const;

    void DrawOnDebugFrame(cv::Mat& debugFrame) const;

private:
    BallDetector ballDetector_;
    ObjectFlows ballFlowById_;
    int totalNumDribbleFlowsCreated_ = 0;

    // Of the latest frame.
    double curFrameTime_ = 0;
    cv::Size curFrameSize_;
};
