#pragma once

#include "games/party/kit/Minigame.h"

namespace Bomblin::CopyCat {

// A cat shows a pose, a camera flashes, and whoever is nearer to the pose in the photo gets a point.
Minigame Describe();

} // namespace Bomblin::CopyCat
