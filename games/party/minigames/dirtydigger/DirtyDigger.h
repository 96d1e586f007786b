#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::DirtyDigger {

// Jumping digs a shaft, and the treasure beside it is punched out of the earth.
Minigame Describe();

} // namespace Bomblin::DirtyDigger
