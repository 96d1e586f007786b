/*
 * Puts a node at the weighted mean of those nodes whose objects are active in the scene. A node
 * that drops out leaves its share to the rest. UpdatePositions has to run after the source nodes
 * have moved.
 */
#include "gameframework/kit/body/PoseWeightedNode.h"

#include "engine/scene/SceneObject.h"

std::vector<PoseWeightedNode::NodeConfig> PoseWeightedNode::AvailableNodes() const {
    std::vector<NodeConfig> available;
    for (const NodeConfig& config : nodeConfigs)
        if (config.node->object().IsActiveInScene())
            available.push_back(config);
    return available;
}

glm::vec3 PoseWeightedNode::NodeAvgPosition() const {
    const std::vector<NodeConfig> available = AvailableNodes();
    glm::vec3 sum(0);
    for (const NodeConfig& config : available)
        sum += config.node->transform().position();
    return sum / float(available.size());
}

void PoseWeightedNode::UpdatePositions() {
    const std::vector<NodeConfig> available = AvailableNodes();
    double weights = 0;
    for (const NodeConfig& config : available)
        weights += config.weight;
    // Without weight the node goes inactive, and the return below avoids a division by zero.
    object().SetActive(weights != 0);
    if (weights == 0)
        return;

    glm::vec3 position(0);
    normalizedPosition = {0, 0};
    poseScale = 0;
    for (const auto& [node, weight] : available) {
        const float share = float(weight / weights);
        position += share * node->transform().position();
        normalizedPosition += share * node->normalizedPosition;
        // Unlike the position, a plain mean: weights 1 and 3 both count half here, not 0.25 and
        // 0.75.
        poseScale += node->poseScale / float(available.size());
    }
    transform().SetPosition(position);
}
