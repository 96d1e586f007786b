#pragma once

#include "engine/async/Event.h"
#include "pose/hand/HandPoseDetection.h"

class HandPoseDetector;
class Pose;
class PoseDetection;

// Finds the fingers of the first player. The network runs on a worker, for one detection at a time; those
// that come meanwhile are passed over. Everything else is for the main thread.
class HandPoseDetectionEngine {
public:
    explicit HandPoseDetectionEngine(bool enablePerformanceLogs);
    ~HandPoseDetectionEngine();

    Event<HandPoseDetection> captureHandPoseDetection; // for each hand that was asked for

    // With every new detection. Hands are numbered like the pairs of a Pose.
    void Process(
        const PoseDetection& poseDetection, const std::vector<int>& handIndexes, bool outputDebugFrame);

    void DrawOnDebugFrame(cv::Mat& debugFrame) const;

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> DetectHandPoseAsync(std::shared_ptr<HandPoseDetector> detector, bool enablePerformanceLogs,
        std::shared_ptr<const cv::Mat> frame, std::shared_ptr<const Pose> pose, std::vector<int> handIndexes,
        bool outputDebugFrame);

    bool enablePerformanceLogs_;
    std::shared_ptr<HandPoseDetector> detector_; // made on the worker, which takes a while
    std::shared_ptr<cv::Mat> frameForDetection_;
    std::optional<Task<void>> task_;
    std::array<HandPoseDetection, 2> lastHandPoseDetectionByHandIndex_;
    Lifetime lifetime_;
};
