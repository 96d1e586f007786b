#pragma once

#include "engine/async/Event.h"

namespace cv {
class Mat;
}
class HandPoseDetection;
class PoseDetection;

// Finds the fingers of the first player. The network runs on a worker, everything else is for the main
// thread.
class HandPoseDetectionEngine {
public:
    explicit HandPoseDetectionEngine(bool enablePerformanceLogs);

    Event<HandPoseDetection> captureHandPoseDetection;

    // With every new detection. Hands are numbered like the pairs of a Pose.
    void Process(
        const PoseDetection& poseDetection, const std::vector<int>& handIndexes, bool outputDebugFrame);

    void DrawOnDebugFrame(cv::Mat& debugFrame) const;
};
