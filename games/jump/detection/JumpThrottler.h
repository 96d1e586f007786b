#pragma once // not used by the application yet

#include "engine/scene/Component.h"

namespace BunnyHop {

// Marks an object of a jump scene; it has no behaviour.
class JumpThrottler : public Component {};

} // namespace BunnyHop
