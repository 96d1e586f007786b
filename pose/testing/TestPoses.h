#pragma once

#include "pose/body/PoseUtils.h"

// A body that stands upright, measured: the chest at the given place, so many pixels to the inch.
inline std::shared_ptr<Pose> StandingPose(cv::Point chest, double pixelsPerInch) {
    // In inches from the chest, in the order of the nodes.
    static const std::array<cv::Point2d, Pose::nodeNumber> places {cv::Point2d(0, -9), {0, 0}, {-7.5, 0},
        {-7.5, 12.3}, {-7.5, 22.5}, {7.5, 0}, {7.5, 12.3}, {7.5, 22.5}, {-5, 24.8}, {-5, 43.1}, {-5, 60.4},
        {5, 24.8}, {5, 43.1}, {5, 60.4}, {-1.5, -10.6}, {1.5, -10.6}, {-4, -9}, {4, -9}};
    const auto pose = std::make_shared<Pose>();
    for (int i = 0; i < Pose::nodeNumber; ++i) {
        PoseNode& node = pose->nodes[i];
        node.x = int(std::lround(chest.x + places[i].x * pixelsPerInch));
        node.y = int(std::lround(chest.y + places[i].y * pixelsPerInch));
        node.confidence = 1;
        node.isDetected = true;
    }
    PoseUtils::PopulatePose(*pose);
    return pose;
}
