#pragma once

#include "games/party/kit/Minigame.h"

#include <vector>

namespace Bomblin {

// In the order of the collection.
const std::vector<Minigame>& Minigames();

} // namespace Bomblin
