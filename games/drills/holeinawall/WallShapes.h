#pragma once

#include "engine/camera/virtualplayer/LimbAngles.h"
#include "gameframework/toys/ToyPose.h"
#include "games/drills/holeinawall/CoachPoseConfig.h"

#include <span>

// One table makes the coach's poses, the holes in the wall, and the points that players are compared with.
namespace Tarn::HoleInAWall {

struct WallShape {
    int level;                        // from 0
    virtualplayer::LimbAngles angles; // left and right are those of the picture
};

std::span<const WallShape> WallShapes();
const WallShape& WallShapeOf(int poseIndex); // which counts from 1: with 0 the coach just stands

// The nodes of a body in that shape, in pixels of a picture 1080 high, from between its feet, with y up.
std::vector<glm::vec2> NodesOf(const virtualplayer::LimbAngles& angles);

CoachPoseConfig CoachPoseConfigOf(int poseIndex);
ToyPose CoachPoseOf(const virtualplayer::LimbAngles& angles);

} // namespace Tarn::HoleInAWall
