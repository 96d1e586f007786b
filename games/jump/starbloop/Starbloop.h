/*
 * Declares what the rest of the program needs to offer this game: its activity, its tile and its
 * catalogue entry.
 */
#pragma once

#include "engine/scene/Template.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTile.h"
#include "gameframework/GameCatalogue.h"

#include <memory>

namespace FlappyJump {

std::shared_ptr<ActivityBase> StarbloopActivity();
Template<GameTile> StarbloopTile();

void AddStarbloop(GameCatalogue& games);

} // namespace FlappyJump
