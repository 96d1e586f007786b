#pragma once

#include "foundation/tiles/GameTile.h"

// The home screen with these tiles, the last ones in the states that a download can have.
void AddTilePage(SceneObject& scene, const std::vector<Template<GameTile>>& tiles);
