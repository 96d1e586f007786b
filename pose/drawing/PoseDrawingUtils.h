#pragma once

#include "pose/body/Pose.h"

#include <span>

class PoseResult;

// Draws what was found on an RGBA frame. What is missing is left out.
namespace PoseDrawingUtils {

// Lines between nodes, in the colour of the second one unless there is a custom one.
void DrawLimbs(cv::Mat& image, std::span<const PoseNode> nodes, std::span<const std::array<int, 2>> limbs,
    std::span<const cv::Scalar> nodeColors, int nodeSize, const std::optional<cv::Scalar>& customColor,
    int thickness);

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
