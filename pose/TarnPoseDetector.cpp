/*
 * Runs the pose network on a frame and decodes its first two outputs together with the frame's
 * size, timing the steps; PoseDetectionInRoi also passes the decoded poses through PopulatePoses
 * before it returns them.
 */
#include "pose/TarnPoseDetector.h"

#include "pose/PoseUtils.h"

#include <fmt/format.h>

// The input size is part of the network's name: "pose" at 256 by 144 becomes "pose_w256xh144", so
// there must be a network under that name for each size in use.
TarnPoseDetector::TarnPoseDetector(cv::Size mlInputSize, ProcessorType processorType,
    const std::string& modelName, bool enablePerformanceLogs)
    : mlInputSize_(mlInputSize),
      network_(fmt::format("{}_w{}xh{}", modelName, mlInputSize.width, mlInputSize.height), mlInputSize,
          processorType),
      decoder_(enablePerformanceLogs),
      benchmarkTimer_("Pose", enablePerformanceLogs) {}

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
