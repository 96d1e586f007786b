#pragma once

#include "pose/ball/ObjectDetection.h"
#include "pose/ball/SSDDecoder.h"
#include "pose/common/BenchmarkTimer.h"
#include "pose/networks/ImageNetwork.h"
#include "pose/networks/ProcessorType.h"

// Finds balls in a picture with a neural network. For one thread at a time.
class BallDetector {
public:
    static constexpr int mlInputSize = 128; // pixels on each side

    // Without such a network, which is logged, it finds nothing.
    BallDetector(ProcessorType processorType, const std::string& modelName, bool enablePerformanceLogs);

    // An RGBA frame of any size. The result counts in pixels of the network's picture.
    ObjectDetectionResult Predict(const cv::Mat& frame);

private:
    std::unique_ptr<ImageNetwork> network_;
    SSDDecoder decoder_;
    BenchmarkTimer benchmarkTimer_;
};
