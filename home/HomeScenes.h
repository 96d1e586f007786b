#pragma once

#include "foundation/content/GameTile.h"

class Scenes;

// "HomeUIScene", with a tile for each game.
void RegisterHomeScenes(Scenes& scenes, std::vector<Template<GameTile>> tiles);
