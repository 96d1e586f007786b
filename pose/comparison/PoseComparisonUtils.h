#pragma once

#include <glm/glm.hpp>

#include <vector>

// How alike two groups of points are, each seen from an origin of its own. The lists go together, entry by
// entry.
namespace PoseComparisonUtils {

// Brings the input as near to the target as one scale and one turn can. Each unit of grace allows 10 degrees.
void FixRotationAndScale(const std::vector<float>& weights, std::vector<glm::vec2>& inputCoordinates,
    const std::vector<glm::vec2>& targetCoordinates, double graceLevel);

// From 0 to 100. Only directions count.
double PoseDistanceToPercentage(const std::vector<float>& weights,
    const std::vector<glm::vec2>& inputCoordinates, const std::vector<glm::vec2>& targetCoordinates);

} // namespace PoseComparisonUtils
