#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::ShakeItOff {

// Burrs stick to the players, who shake them off and at each other.
Minigame Describe();

} // namespace Bomblin::ShakeItOff
