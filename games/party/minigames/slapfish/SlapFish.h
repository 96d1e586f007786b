#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::SlapFish {

// Fish leap from two barrels, and are slapped at the other player's head.
Minigame Describe();

} // namespace Bomblin::SlapFish
