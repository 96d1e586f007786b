#pragma once

#include <array>
#include <string_view>

// The nodes and limbs of a body, in the order of the network's output channels.
namespace PoseConfig {

inline constexpr int nodeNumber = 18;
inline constexpr int limbNumber = 17;

inline constexpr std::array<std::string_view, nodeNumber> kPoseNodeNames {"Nose", "Chest", "RightShoulder",
    "RightElbow", "RightWrist", "LeftShoulder", "LeftElbow", "LeftWrist", "RightHip", "RightKnee",
    "RightAnkle", "LeftHip", "LeftKnee", "LeftAnkle", "RightEye", "LeftEye", "RightEar", "LeftEar"};

inline constexpr std::array<std::string_view, nodeNumber> kPoseNodeShortNames {"NOS", "CHE", "RSH", "REL",
    "RWR", "LSH", "LEL", "LWR", "RHI", "RKN", "RAN", "LHI", "LKN", "LAN", "REY", "LEY", "REA", "LEA"};

// Poses are put together in this order.
inline constexpr std::array<std::array<int, 2>, limbNumber> limbToNodeIndexes {
    {{1, 2}, {1, 5}, {2, 3}, {3, 4}, {5, 6}, {6, 7}, {1, 8}, {8, 9}, {9, 10}, {1, 11}, {11, 12}, {12, 13},
        {1, 0}, {0, 14}, {14, 16}, {0, 15}, {15, 17}}};

// Inches of a standard body.
inline constexpr std::array<double, limbNumber> limbRefSize {
    7.5, 7.5, 12.3, 10.2, 12.3, 10.2, 25.3, 18.3, 17.3, 25.3, 18.3, 17.3, 9.0, 2.2, 3.0, 2.2, 3.0};

} // namespace PoseConfig
