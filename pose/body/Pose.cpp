/*
 * Derives the middle of the hips, the number of detected nodes and a fresh copy from the nodes of
 * a pose.
 */
#include "pose/body/Pose.h"

std::optional<cv::Point2d> Pose::HipCenter() const {
    if (!LeftHip().isDetected || !RightHip().isDetected)
        return std::nullopt;
    return (LeftHip().ToPoint() + RightHip().ToPoint()) * 0.5;
}

int Pose::ValidNodeCount() const {
    return int(
        std::count_if(nodes.begin(), nodes.end(), [](const PoseNode& node) { return node.isDetected; }));
}

Pose Pose::Clone() const {
    // populated stays false, so the copy has to be measured again.
    Pose copy;
    std::transform(
        nodes.begin(), nodes.end(), copy.nodes.begin(), [](const PoseNode& node) { return node.Clone(); });
    return copy;
}
