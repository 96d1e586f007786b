#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/ARInputConfig.h"
#include "games/jump/skipnik/stats/StatsManager.h"

namespace JumpRope {

class JumpRopeRomparo;

// The camera's picture, and whoever finds players in it. It waits inactive.
ARInputConfig& AddCameraInput(SceneObject& parent, Camera& camera);

// The stage with its scenery and weather, the overlay, and a jump detector for each player. It waits
// inactive.
JumpRopeRomparo& AddPlayField(SceneObject& parent, ARInputConfig& input, StatsManager& stats);

} // namespace JumpRope
