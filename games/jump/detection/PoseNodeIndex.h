#pragma once

#include "games/jump/bunnyhop/BunnyHop.h"

namespace BunnyHop {

// A point of the body by its index in Pose::nodes.
enum class PoseNode {
    Nose,
    Chest,
    RightShoulder,
    RightElbow,
    RightWrist,
    LeftShoulder,
    LeftElbow,
    LeftWrist,
    RightHip,
    RightKnee,
    RightAnkleN,
    LeftHipN,
    LeftKneeN,
    LeftAnkleN,
    RightEyeN,
    LeftEyeN,
    RightEarN,
    LeftEarN
};

} // namespace BunnyHop
