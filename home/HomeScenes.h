#pragma once

#include "foundation/tiles/GameTile.h"

class Scenes;

// "HomeUIScene", with a tile for each game.
void RegisterHomeScenes(Scenes& scenes, std::vector<Template<GameTile>> tiles);
