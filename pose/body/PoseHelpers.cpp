/*
 * Grows a rectangle from the chest over the required nodes and gives up at the first undetected
 * one.
 */
#include "pose/body/PoseHelpers.h"

#include "pose/body/Pose.h"
#include "pose/common/OpenCVUtils.h"

std::optional<cv::Rect2d> PoseHelpers::ComputePoseRect(
    const Pose& pose, const std::vector<int>& requiredNodeIndexes) {
    cv::Rect2d rect(pose.Chest().ToPoint(), cv::Size2d());
    for (const int nodeIndex : requiredNodeIndexes) {
        // An index outside the nodes throws here.
        const PoseNode& node = pose.nodes.at(nodeIndex);
        if (!node.isDetected)
            return std::nullopt;
        rect = OpenCVUtils::Join(rect, node.ToPoint());
    }
    return rect;
}
