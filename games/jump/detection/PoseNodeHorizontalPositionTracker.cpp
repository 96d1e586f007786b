/*
 * For each detection, averages the horizontal position of every group of nodes and combines the
 * groups by weight. The result is kept twice, as a share of the picture's width and as a distance
 * on the projection rectangle.
 */
#include "games/jump/detection/PoseNodeHorizontalPositionTracker.h"

#include "pose/body/Pose.h"

namespace BunnyHop {

using NodeConfig = PoseNodeHorizontalPositionTracker::NodeConfig;

std::vector<::PoseNode> NodeConfig::AvailableNodes(const PlayerPose& player) const {
    std::vector<::PoseNode> available;
    for (const PoseNode index : targetNodes)
        if (const ::PoseNode& node = player.pose->nodes[std::size_t(index)]; node.isDetected)
            available.push_back(node);
    return available;
}

bool NodeConfig::AllNodesAvailable(const PlayerPose& player) const {
    // One hidden node rules out its whole group; otherwise the mean would jump towards the nodes
    // that are left.
    return AvailableNodes(player).size() == targetNodes.size();
}

double NodeConfig::NodeAvgPositionX(const PlayerPose& player) const {
    const std::vector<::PoseNode> available = AvailableNodes(player);
    double sum = 0;
    for (const ::PoseNode& node : available)
        sum += node.x;
    // Track asks AllNodesAvailable first. With no node seen this would divide by zero.
    return sum / double(available.size());
}

void PoseNodeHorizontalPositionTracker::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { Track(detection); });
}

void PoseNodeHorizontalPositionTracker::Track(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player)
        return;

    double totalWeight = 0;
    double weightedSum = 0;
    for (const NodeConfig& group : nodeConfigs)
        if (group.AllNodesAvailable(*player)) {
            totalWeight += group.weight;
            weightedSum += group.weight * group.NodeAvgPositionX(*player);
        }
    // No group is whole, so there is nothing to divide by and the last position stays.
    if (totalWeight == 0)
        return;

    normalizedXPos = weightedSum / totalWeight / detection.frameSize.x;
    // A share of 0.25 on a rectangle 256 wide gives -64, left of the middle.
    xPos = (normalizedXPos - 0.5) * projectionRect->size().x;
}

} // namespace BunnyHop
