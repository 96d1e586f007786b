#pragma once

#include "games/pong/input/VidirIrorPaddleUtils.h"
#include "games/pong/simulation/VidirIrorGameSpec.h"

#include <array>

namespace VidirIror {

// A glass corridor among the stars, and the camera that looks into it from player 0's end.
struct Court {
    Ref<Camera> camera;
    PaddlePlaneRect nearPlane; // at the camera's end; what is in it is seen as on a page
    Ref<SceneObject> topWall, rightWall, bottomWall, leftWall;
    Ref<SceneObject> frontWall;        // for practice; inactive at first
    Ref<SceneObject> paddlePlaneMarks; // a frame at each end, in its player's colour

    void LookFromEndOf(int player) const;
};

Court AddCourt(SceneObject& parent, const VidirIrorGameSpec& tuning);

// A line around the court, which is to be moved along it.
SceneObject& AddDepthFrame(SceneObject& parent, const Court& court);

} // namespace VidirIror
