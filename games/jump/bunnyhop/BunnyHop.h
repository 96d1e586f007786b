/*
 * Offers the game's activity and tile by themselves, and AddBunnyHop to register the whole game in
 * a catalogue.
 */
#pragma once

#include "engine/scene/Template.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTile.h"
#include "gameframework/GameCatalogue.h"

#include <memory>

namespace BunnyHop {

std::shared_ptr<ActivityBase> BunnyHopActivity();
Template<GameTile> BunnyHopGameTile();

void AddBunnyHop(GameCatalogue& games);

} // namespace BunnyHop
