/*
 * Declares the template of the reaction drill's tile.
 */
#pragma once

#include "foundation/tiles/GameTile.h"

Template<GameTile> ReactionTile();
