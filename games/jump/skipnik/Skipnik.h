/*
 * Entry points through which the rest of the program reaches this game: activities that lead to
 * its scenes, its tile, and its entry in the catalogue.
 */
#pragma once

#include "engine/scene/Template.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTile.h"
#include "gameframework/GameCatalogue.h"

#include <memory>

namespace JumpRope {

std::shared_ptr<ActivityBase> SkipnikActivity(int playerCount);
// These two only name their scenes.
std::shared_ptr<ActivityBase> SkipnikCollectionActivity();
std::shared_ptr<ActivityBase> SkipnikHistoryActivity();

Template<GameTile> SkipnikTile();

void AddSkipnik(GameCatalogue& games);

} // namespace JumpRope
