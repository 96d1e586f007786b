#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::EggDrop {

// Each squat drops an egg, and the baskets that pass below pay for them.
Minigame Describe();

} // namespace Bomblin::EggDrop
