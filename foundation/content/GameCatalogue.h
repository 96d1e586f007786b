#pragma once

#include "foundation/content/GameTile.h"

// The tiles of all games that there are. Whoever registers the scenes of games adds theirs.
struct GameCatalogue {
    std::vector<Template<GameTile>> tiles;

    static GameCatalogue& instance();
};
