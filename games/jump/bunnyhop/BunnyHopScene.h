#pragma once

#include "engine/scene/SceneObject.h"

namespace BunnyHop {

class BunnyHopGameManager;

// Everything that a run needs, without the screens around it. The manager is on `game` itself.
BunnyHopGameManager& AddBunnyHopGame(SceneObject& game);

void BuildBunnyHopScene(SceneObject& scene);

// A drawn player climbs one level after the other. Nothing of it is saved.
void BuildBunnyHopDemo(SceneObject& scene);

} // namespace BunnyHop
