#pragma once

#include "engine/scene/SceneObject.h"

namespace BunnyHop {

class BunnyHopGameManager;

// What is seen over a level: cherries, clock, the way to the goal, the camera's picture in a window, and
// hints. It gives the manager, which must know its core and its hero, all its displays.
void AddBunnyHopHud(SceneObject& parent, BunnyHopGameManager& manager);

} // namespace BunnyHop
