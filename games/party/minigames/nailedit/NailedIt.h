#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::NailedIt {

// A tug of war with hammers: each nail that one player drives in pushes the other's out.
Minigame Describe();

} // namespace Bomblin::NailedIt
