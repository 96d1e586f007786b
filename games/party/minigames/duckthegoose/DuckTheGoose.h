#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::DedoVuva {

// Each player wears a goose in its nest, and ducks what the raccoons throw at it.
Minigame Describe();

} // namespace Bomblin::DedoVuva
