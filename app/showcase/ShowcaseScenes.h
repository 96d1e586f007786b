/*
 * Declares the one call that makes the showcase pages loadable by name.
 */
#pragma once

#include "foundation/tiles/GameTile.h"

class Scenes;

void RegisterShowcaseScenes(Scenes& scenes, const std::vector<Template<GameTile>>& tiles = {});
