#pragma once

#include "foundation/tiles/GameTile.h"

#include <functional>

class Scenes;

using GameList = std::function<std::vector<std::shared_ptr<ActivityBase>>()>;

// "HomeUIScene", with a tile for each game. Developers can look into sessions of the games without a tile,
// too.
void RegisterHomeScenes(
    Scenes& scenes, std::vector<Template<GameTile>> tiles, GameList gamesWithoutTile = {});
