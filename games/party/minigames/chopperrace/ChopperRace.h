#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::ChopperRace {

// Two helicopters climb as fast as their players flap.
Minigame Describe();

} // namespace Bomblin::ChopperRace
