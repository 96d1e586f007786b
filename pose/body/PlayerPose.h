#pragma once

#include "pose/body/Pose.h"

// The pose of a player's slot in one frame. Copies share the pose.
class PlayerPose {
public:
    std::shared_ptr<Pose> pose;
    double frameTime = 0; // seconds since the start
    int playerIndex = 0;

    // With a pose of its own, in the first slot.
    PlayerPose Clone() const { return {std::make_shared<Pose>(pose->Clone()), frameTime, 0}; }
};
