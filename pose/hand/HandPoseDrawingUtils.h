#pragma once

#include "pose/hand/HandPose.h"

#include <optional>

namespace HandPoseDrawingUtils {

// On an RGBA frame. Each finger has a colour of its own, unless there is a custom one.
void DrawPose(cv::Mat& image, const HandPose& handPose, int nodeSize,
    const std::optional<cv::Scalar>& customColor, int thickness);

} // namespace HandPoseDrawingUtils
