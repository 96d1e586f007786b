#pragma once

#include "engine/scene/SceneObject.h"

namespace BunnyHop {

// For developers: the JumpPlayer in a level of the PlatformGenerator, with all else that it can meet beside
// it, and a switch between two ways to detect jumps.
void BuildOwnPhysicsScene(SceneObject& scene);

} // namespace BunnyHop
