#pragma once

#include "gameframework/kit/body/PoseFollowerNode.h"

#include <vector>

// The weighted middle of those nodes that are seen.
class PoseWeightedNode : public PoseFollowerNode {
public:
    struct NodeConfig {
        Ref<PoseFollowerNode> node;
        double weight = 1;
    };

    std::vector<NodeConfig> nodeConfigs;

    void UpdatePositions(); // when the others have moved

    std::vector<NodeConfig> AvailableNodes() const;
    bool AllNodesAvailable() const { return AvailableNodes().size() == nodeConfigs.size(); }
    glm::vec3 NodeAvgPosition() const; // whatever their weights; one at least must be available
};
