#pragma once

#include "pose/hand/HandPose.h"

#include <opencv2/core/mat.hpp>

#include <optional>

class HandPoseDetection {
public:
    int handIndex = 0;                // 0 left, 1 right
    std::optional<HandPose> handPose; // in pixels of the frame, if the arm was seen
    cv::Mat debugImage;               // what the network saw; empty without a hand
};
