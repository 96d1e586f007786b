#pragma once

#include <opencv2/core/types.hpp>

#include <optional>

class Pose;

namespace PoseHelpers {

// Around the chest and these nodes, or nothing if one of them isn't detected.
std::optional<cv::Rect2d> ComputePoseRect(const Pose& pose, const std::vector<int>& requiredNodeIndexes);

} // namespace PoseHelpers
