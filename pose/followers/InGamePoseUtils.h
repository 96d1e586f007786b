#pragma once

#include "pose/body/NodeIndexWithRatio.h"

#include <glm/glm.hpp>

#include <optional>
#include <vector>

class Pose;

// Points of a body that something can follow, in pixels of the frame. None if they aren't seen.
namespace InGamePoseUtils {

enum class PoseNodeType {
    Classic, // a node
    Hand,    // the middle of a hand
};

struct PoseLineCheckPoint {
    PoseNodeType type = PoseNodeType::Classic;
    int nodeIndex = 0;
    int handIndex = 0;
};

std::optional<glm::vec3> GetNodePt3d(const Pose& pose, PoseNodeType type, int nodeIndex, int handIndex);
std::optional<glm::vec2> GetNodePt(const Pose& pose, PoseNodeType type, int nodeIndex, int handIndex);

// All nodes together, each as much as its ratio says.
std::optional<glm::vec2> GetMixedPt(const Pose& pose, const std::vector<NodeIndexWithRatio>& definition);

} // namespace InGamePoseUtils
