#pragma once

#include "engine/scene/SceneObject.h"

namespace JumpRope {

void BuildLandingScene(SceneObject& scene);
void BuildSkipnikScene(SceneObject& scene);
void BuildCollectionScene(SceneObject& scene);

// Two drawn players skip. Their jumps are not added to anybody's totals.
void BuildSkipnikDemo(SceneObject& scene);

} // namespace JumpRope
