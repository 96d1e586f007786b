#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::IceBreaker {

// Each player smashes a pile of ice with two picks.
Minigame Describe();

} // namespace Bomblin::IceBreaker
