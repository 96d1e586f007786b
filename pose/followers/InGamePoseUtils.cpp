/*
 * Reads single points and weighted mixtures of points from a pose, and gives nothing where a node
 * or hand it needs isn't detected.
 */
#include "pose/followers/InGamePoseUtils.h"

#include "pose/body/Pose.h"
#include "pose/common/OpenCVUtils.h"

namespace InGamePoseUtils {

std::optional<glm::vec3> GetNodePt3d(const Pose& pose, PoseNodeType type, int nodeIndex, int handIndex) {
    if (type == PoseNodeType::Hand) {
        const std::optional<cv::Rect2d>& hand = pose.handBoxes.at(handIndex);
        return hand ? std::optional(OpenCVUtils::ToVector3(OpenCVUtils::Center(*hand))) : std::nullopt;
    }
    const PoseNode& node = pose.nodes.at(nodeIndex);
    return node.isDetected ? std::optional(node.ToVector3()) : std::nullopt;
}

std::optional<glm::vec2> GetNodePt(const Pose& pose, PoseNodeType type, int nodeIndex, int handIndex) {
    const std::optional<glm::vec3> point = GetNodePt3d(pose, type, nodeIndex, handIndex);
    return point ? std::optional(glm::vec2(*point)) : std::nullopt;
}

// The ratios are used as they are, not divided by their sum: (100, 200) and (300, 400) at 0.5 each
// give (200, 300). An empty definition gives (0, 0), not nothing.
std::optional<glm::vec2> GetMixedPt(const Pose& pose, const std::vector<NodeIndexWithRatio>& definition) {
    glm::vec2 sum(0);
    for (const auto& [nodeIndex, ratio] : definition) {
        const PoseNode& node = pose.nodes.at(nodeIndex);
        // One missing node voids the whole point, even if its ratio is 0.
        if (!node.isDetected)
            return std::nullopt;
        sum += node.ToVector2() * ratio;
    }
    return sum;
}

} // namespace InGamePoseUtils
