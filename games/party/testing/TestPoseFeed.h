#pragma once

#include "games/party/core/Players.h"
#include "pose/body/Pose.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <optional>

// Poses without the network, for the rules' tests and for long trials.
namespace Bomblin {

// Where the 18 points of a body are in the world, in the order of Pose::nodes.
using BodyPoints = std::array<glm::vec2, Pose::nodeNumber>;

BodyPoints PointsOfDrawnPlayer(int playerIndex); // where they truly are

// As the detection reports bodies at these places. A missing one is not seen.
PoseDetection DetectionOf(const std::array<std::optional<BodyPoints>, playerCount>& bodies);

// Switches the network and the recordings off, and leaves the camera's pictures blank.
void PlayWithoutNetwork();

// Gives every active detection of the World these poses.
void Feed(const PoseDetection& detection);

// One frame of a thirtieth of a second, in which the drawn players are seen as they are.
void StepWithDrawnPoses();

} // namespace Bomblin
