/*
 * Gives access to the reaction drill's activity and tile, and registers the drill.
 */
#pragma once

#include "foundation/tiles/GameTile.h"

class GameCatalogue;

namespace Reaction {

std::shared_ptr<ActivityBase> ReactionActivity();
Template<GameTile> ReactionTile();

void AddReaction(GameCatalogue& games);

} // namespace Reaction
