/*
 * Makes activities with a few display fields filled in, and a template that builds a tile from a
 * list of them. Both functions take an optional callback that runs last, so a test can override
 * what was set before.
 */
#pragma once

#include "engine/ui/Look.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTile.h"

#include <functional>

// Games for tests, and the tile they share.

inline std::shared_ptr<ActivityBase> TestGame(
    GameId id = GameId::Reaction, const std::function<void(ActivityBase&)>& change = {}) {
    const auto game = std::make_shared<ActivityBase>();
    game->id = id;
    game->playButtonText = GameIdMethods::DisplayName(id);
    game->playButtonColor = Look::sun;
    game->playButtonTextColor = Look::ink;
    game->floorColor = Look::clay;
    if (change)
        change(*game);
    return game;
}

inline Template<GameTile> TestTile(
    std::vector<std::shared_ptr<ActivityBase>> games, const std::function<void(GameTile&)>& change = {}) {
    // The list and the callback are captured by value, since the template can be instantiated
    // after this function has returned.
    return {"Tile", [games, change](SceneObject& object) -> GameTile& {
                GameTile& tile = object.Add<GameTile>();
                tile.games = games;
                if (change)
                    change(tile);
                return tile;
            }};
}
