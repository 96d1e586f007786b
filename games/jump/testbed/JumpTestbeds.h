#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/ARGameCore.h"

namespace BunnyHop {

// Scenes for developers: "ZedudeJumpTestbed" tunes the jump detector on graphs, "ZedudeJumpOwnPhysics" tries
// the other hero, and "PosePointPlotter" plots a hip.
void AddJumpTestbeds(GameCatalogue& games);

// What they share: the camera's picture with the detection, and a screen whose button leads home.
ARGameCore& AddTestbedStage(SceneObject& scene);
Canvas& AddTestbedScreen(SceneObject& scene);

} // namespace BunnyHop
