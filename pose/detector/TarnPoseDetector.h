#pragma once

#include "pose/detector/TarnPoseDecoder.h"
#include "pose/networks/ImageNetwork.h"
#include "pose/networks/ProcessorType.h"

// Finds bodies in a frame with a neural network. For one thread at a time.
class TarnPoseDetector {
public:
    // Throws if there is no such network.
    TarnPoseDetector(cv::Size mlInputSize, ProcessorType processorType, const std::string& modelName,
        bool enablePerformanceLogs);

    cv::Size mlInputSize() const { return mlInputSize_; }

    // An RGBA frame of any size. Positions are in its pixels.
    PoseResult Predict(const cv::Mat& frame);

private:
    cv::Size mlInputSize_;
    ImageNetwork network_;
    TarnPoseDecoder decoder_;
    BenchmarkTimer benchmarkTimer_;
};

namespace PoseUtils {

// Finds bodies and measures them.
PoseResult PoseDetectionInRoi(const cv::Mat& frame, TarnPoseDetector& detector);

} // namespace PoseUtils
