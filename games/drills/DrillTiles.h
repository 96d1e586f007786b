#pragma once

#include "foundation/content/GameTile.h"

Template<GameTile> ReactionTile();
