#pragma once

#include "pose/body/PoseDetection.h"
#include "pose/common/History.h"

#include <glm/glm.hpp>

// Guesses how far away a player's shoulders, elbows and wrists are, for games in which arms move towards the
// camera. The size of the shoulders tells the distance of the body, and arms have a standard length.
//
// A depth is given in metres times the camera's focal length in pixels, so that it compares with pixels.
class Pose3dInfoComputer {
public:
    explicit Pose3dInfoComputer(int playerIndex) : playerIndex_(playerIndex) {}

    void ReceiveNewPoseDetection(const PoseDetection& detection);

    // Writes the depths into the pose; none without a recent size.
    void ComputeUsingLengthPrior(Pose& pose, glm::vec2 frameSize) const;

private:
    static constexpr double ppiTimeWindow = 1; // seconds

    int playerIndex_;
    History<double> ppiHistory_ {ppiTimeWindow};
};
