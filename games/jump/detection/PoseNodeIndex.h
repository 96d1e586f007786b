/*
 * Gives the indices of Pose::nodes a type of their own, so that scenes can list body points by
 * name. Inside this namespace PoseNode means this enum, while the struct that holds a point's data
 * has to be written ::PoseNode. A cast to std::size_t turns a value back into an index.
 */
#pragma once

#include "pose/body/Pose.h"

namespace BunnyHop {

// A point of the body by its index in Pose::nodes.
enum class PoseNode {
    Nose = Pose::kNoseNodeIndex,
    Chest = Pose::kChestNodeIndex,
    RightShoulder = Pose::kRightShoulderNodeIndex,
    RightElbow = Pose::kRightElbowNodeIndex,
    RightWrist = Pose::kRightWristNodeIndex,
    LeftShoulder = Pose::kLeftShoulderNodeIndex,
    LeftElbow = Pose::kLeftElbowNodeIndex,
    LeftWrist = Pose::kLeftWristNodeIndex,
    RightHip = Pose::kRightHipNodeIndex,
    RightKnee = Pose::kRightKneeNodeIndex,
    RightAnkleN = Pose::kRightAnkleNodeIndex,
    LeftHipN = Pose::kLeftHipNodeIndex,
    LeftKneeN = Pose::kLeftKneeNodeIndex,
    LeftAnkleN = Pose::kLeftAnkleNodeIndex,
    RightEyeN = Pose::kRightEyeNodeIndex,
    LeftEyeN = Pose::kLeftEyeNodeIndex,
    RightEarN = Pose::kRightEarNodeIndex,
    LeftEarN = Pose::kLeftEarNodeIndex
};

} // namespace BunnyHop
