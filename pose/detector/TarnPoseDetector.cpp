/*
 * Runs the pose network on a frame and turns its first two outputs, node maps and then limb maps,
 * into bodies in the frame's pixels. The constructor checks the outputs once, and Predict relies
 * on that when it decodes them. Network, decoder and timer are kept from call to call.
 */
#include "pose/detector/TarnPoseDetector.h"

#include "pose/body/PoseUtils.h"
#include "pose/networks/MlProcessorUtils.h"

#include <fmt/format.h>

// One map for each node and two for each limb.
static bool IsPoseNetwork(const std::vector<cv::Mat>& outputs) {
    // cv::Mat::size() covers rows and columns without channels, so the channel counts are compared
    // on their own. More channels than needed are accepted.
    return outputs.size() >= 2 && outputs[0].size() == outputs[1].size()
        && outputs[0].channels() >= Pose::nodeNumber && outputs[1].channels() >= 2 * Pose::limbNumber;
}

// The input size becomes part of the network's name: 256 by 144 gives modelName_w256xh144.
TarnPoseDetector::TarnPoseDetector(cv::Size mlInputSize, ProcessorType processorType,
    const std::string& modelName, bool enablePerformanceLogs)
    : mlInputSize_(mlInputSize),
      network_(fmt::format("{}_w{}xh{}", modelName, mlInputSize.width, mlInputSize.height), mlInputSize,
          MlProcessorUtils::InitializeInterpreterOptions(processorType)),
      decoder_(enablePerformanceLogs),
      benchmarkTimer_("Pose", enablePerformanceLogs) {
    decoder_.joinsShouldersInOnePlace = true;
    if (!IsPoseNetwork(network_.outputs()))
        throw std::runtime_error(modelName + " is no pose network");
}

PoseResult TarnPoseDetector::Predict(const cv::Mat& frame) {
    network_.Run(frame, benchmarkTimer_);
    benchmarkTimer_.Record("Decode");
    PoseResult result = decoder_.DecodePose(network_.outputs().at(0), network_.outputs().at(1), frame.size());
    benchmarkTimer_.Finalize(200);
    return result;
}

PoseResult PoseUtils::PoseDetectionInRoi(const cv::Mat& frame, TarnPoseDetector& detector) {
    PoseResult result = detector.Predict(frame);
    PopulatePoses(result.poses);
    return result;
}
