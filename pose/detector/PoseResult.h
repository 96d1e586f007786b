#pragma once

#include "pose/body/Pose.h"

#include <span>

// All that one run of the pose network gave, before players are told from bystanders.
class PoseResult {
public:
    std::vector<std::shared_ptr<Pose>> poses;

    // Every candidate, whether or not it ended in a pose: one type of node after the other.
    std::vector<PoseNode> allNodes;
    std::array<int, Pose::nodeNumber + 1> firstNodes {}; // where a type begins, and the last one ends

    std::span<PoseNode> NodeList(int nodeIndex) { return List<PoseNode>(allNodes, nodeIndex); }
    std::span<const PoseNode> NodeList(int nodeIndex) const {
        return List<const PoseNode>(allNodes, nodeIndex);
    }

private:
    template <class Node, class Nodes> std::span<Node> List(Nodes& nodes, int nodeIndex) const {
        return std::span<Node>(nodes).subspan(
            firstNodes[nodeIndex], firstNodes[nodeIndex + 1] - firstNodes[nodeIndex]);
    }
};
