#pragma once

#include "pose/body/PlayerPose.h"

#include <glm/glm.hpp>

namespace cv {
class Mat;
}

// What one run of the pose network found: the players of a frame.
class PoseDetection {
public:
    std::vector<std::optional<PlayerPose>> playerPoseByPlayerIndex; // nothing where a player wasn't seen
    glm::vec2 frameSize {0};                                        // the poses are in its pixels
    std::shared_ptr<const cv::Mat> frame; // if asked for. The next run overwrites it: copy what you keep.
    double runningTimeInSeconds = 0;

    // None if that player wasn't seen, or there is no such slot. What it gives has a pose.
    const PlayerPose* GetPlayerPose(int playerIndex) const;

    int NumOfPlayers() const { return int(playerPoseByPlayerIndex.size()); }
};
