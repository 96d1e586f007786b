#pragma once

#include "engine/scene/SceneObject.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

namespace JumpRope {

void BuildLandingScene(SceneObject& scene);
void BuildSkipnikScene(SceneObject& scene);
void BuildCollectionScene(SceneObject& scene);

void LeaveForHome(const JumpRopeGameConfig& config); // from any of these scenes

// Two drawn players skip. Their jumps are not added to anybody's totals.
void BuildSkipnikDemo(SceneObject& scene);

} // namespace JumpRope
