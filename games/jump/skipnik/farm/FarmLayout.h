#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "games/jump/skipnik/stats/StatsManager.h"

namespace JumpRope {

class Farm;

// The meadow with all that stands on it, and the screen before it.
Farm& AddFarm(SceneObject& parent, Camera& camera, StatsManager& stats);

} // namespace JumpRope
