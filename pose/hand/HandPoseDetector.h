#pragma once

#include "pose/common/BenchmarkTimer.h"
#include "pose/hand/HandPoseDetection.h"
#include "pose/hand/MediaPipeHandLandmarkDetector.h"

class Pose;

// Finds a hand of a body in a frame: behind the wrist, turned so that it points up. For one thread at a time.
class HandPoseDetector {
public:
    explicit HandPoseDetector(bool enablePerformanceLogs);

    HandPoseDetection DetectHandPose(
        const cv::Mat& frame, const Pose& pose, int handIndex, bool outputDebugFrame);

private:
    MediaPipeHandLandmarkDetector handLandmarkDetector_;
    BenchmarkTimer benchmarkTimer_;
};
