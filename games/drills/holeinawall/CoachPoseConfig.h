#pragma once

#include "pose/body/PoseConfig.h"

#include <glm/glm.hpp>

#include <vector>

namespace Tarn::HoleInAWall {

// A pose that the player is asked to copy, and how much each node counts in the comparison.
struct CoachPoseConfig {
    int poseIndex = 0; // by which the coach's animation knows it
    // In the order of Pose::nodes, with y up.
    std::vector<glm::vec2> nodePositions = std::vector<glm::vec2>(PoseConfig::nodeNumber, glm::vec2(0));
    std::vector<float> weights = std::vector<float>(PoseConfig::nodeNumber, 0.f);

    // The target of a PoseComparison: as seen from the chest, and with y down like a detected pose.
    std::vector<glm::vec2> matchingNodePositions() const {
        constexpr std::size_t chestIndex = 1;
        const glm::vec2 chest = nodePositions[chestIndex];
        std::vector<glm::vec2> positions;
        for (const glm::vec2& position : nodePositions)
            positions.emplace_back(position.x - chest.x, chest.y - position.y);
        return positions;
    }
};

} // namespace Tarn::HoleInAWall
