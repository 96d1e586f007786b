/*
 * Chooses the game that stands for a tile and describes the tile to analytics by it.
 */
#include "foundation/content/GameTile.h"

#include "foundation/ActivityBase.h"

// Without a localPrimaryGame, games must not be empty, or at(0) throws.
const std::shared_ptr<ActivityBase>& GameTile::primaryGame() const {
    return localPrimaryGame ? localPrimaryGame : games.at(0);
}

Json GameTile::analyticsProperties() const {
    return {{"game_id", GameIdMethods::StringValue(primaryGame()->id)}, {"game_name", primaryGame()->name},
        {"game_multi_game_tile", games.size() > 1}, {"is_teaser", state == State::ComingSoon}};
}
