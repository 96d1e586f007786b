#pragma once

#include "pose/Pose.h"

class PoseResult;

// Draws what was found on an RGBA frame. What is missing is left out.
namespace PoseDrawingUtils {

// The colour of each node, unless there is a custom one.
void DrawPose(cv::Mat& image, const Pose& pose, int nodeSize, const std::optional<cv::Scalar>& customColor,
    int thickness);
void DrawPoses(cv::Mat& image, const std::vector<std::shared_ptr<Pose>>& poses, int nodeSize,
    const std::optional<cv::Scalar>& customColor, int thickness);

void DrawPoseHands(cv::Mat& image, const Pose& pose, int thickness);
void DrawPoseShoes(cv::Mat& image, const Pose& pose, int thickness);
void DrawPoseHead(cv::Mat& image, const Pose& pose, int thickness);
void DrawPoseBody(cv::Mat& image, const Pose& pose);
void DrawPoseNodes(cv::Mat& image, const PoseResult& result, int nodeSize);

} // namespace PoseDrawingUtils
