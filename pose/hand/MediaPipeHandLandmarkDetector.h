#pragma once

#include "pose/hand/HandPose.h"
#include "pose/networks/ImageNetwork.h"
#include "pose/networks/ProcessorType.h"

#include <optional>
#include <span>

// Finds the fingers in a picture that is full of a hand which points up. For one thread at a time.
class MediaPipeHandLandmarkDetector {
public:
    static constexpr int jointCount = HandPose::nodeNumber;
    static constexpr int mlInputSize = 256; // pixels on each side

    // Without such a network, which is logged, it finds nothing.
    MediaPipeHandLandmarkDetector(const std::string& modelName, ProcessorType processorType);

    // An RGBA picture of any size. Nodes are in its pixels.
    std::optional<HandPose> Detect(const cv::Mat& frame, BenchmarkTimer& timer);

    // Two or three values for each node: 255 is the picture's whole size.
    static HandPose DecodeLandmark(std::span<const float> landmarks, float score, cv::Size frameSize);

private:
    std::unique_ptr<ImageNetwork> network_;
};
