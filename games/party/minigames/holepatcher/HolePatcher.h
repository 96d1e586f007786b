#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::DerivoduVevuv {

// Two portholes crack and let the sea in. A hand on a crack patches it.
Minigame Describe();

} // namespace Bomblin::DerivoduVevuv
