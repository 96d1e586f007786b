#pragma once

#include <opencv2/core/types.hpp>

#include <vector>

// Something that was found in a frame, in its pixels.
struct ObjectDetection {
    cv::Rect2d rect;
    double score = 0;
};

using ObjectDetectionResult = std::vector<ObjectDetection>; // of one frame, the surest first
