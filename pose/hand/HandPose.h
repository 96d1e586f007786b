#pragma once

#include "pose/body/PoseNode.h"

// The wrist and the fingers of one hand. Each finger has four nodes, from its base to its tip, the thumb
// first.
class HandPose {
public:
    static constexpr int nodeNumber = 21;
    static constexpr int limbNumber = 21;

    double score = 0; // how sure the network is that there is a hand
    std::array<PoseNode, nodeNumber> nodes;

    void ApplyTransform(const cv::Mat& affine);
    void ApplyOffset(int xOffset, int yOffset);
};

namespace HandPoseConfig {

inline constexpr std::array<std::array<int, 2>, HandPose::limbNumber> limbToNodeIndexes {
    {{0, 1}, {1, 2}, {2, 3}, {3, 4}, {0, 5}, {5, 6}, {6, 7}, {7, 8}, {5, 9}, {9, 10}, {10, 11}, {11, 12},
        {9, 13}, {13, 14}, {14, 15}, {15, 16}, {13, 17}, {0, 17}, {17, 18}, {18, 19}, {19, 20}}};

} // namespace HandPoseConfig
