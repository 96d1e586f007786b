#pragma once

#include "foundation/catalogue/GameId.h"

class SceneObject;

namespace VidirIror {

class VidirIrorSetupManager;

// The scene of one of the three ways to play, with all its managers wired together.
VidirIrorSetupManager& BuildPongScene(SceneObject& scene, GameId gameId);

// The same, played by a drawn player. Online it goes straight to a quick match.
void BuildPongDemo(SceneObject& scene, GameId gameId);

} // namespace VidirIror
