#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::RocketWrangler {

// Slow rockets hunt a marked point of each player's body.
Minigame Describe();

} // namespace Bomblin::RocketWrangler
