#pragma once

#include "engine/scene/Component.h"
#include "games/jump/bunnyhop/BunnyHop.h"

namespace BunnyHop {

// Marks an object of a jump scene; it has no behaviour.
class JumpThrottler : public Component {};

} // namespace BunnyHop
