#pragma once // not used by the application yet

#include "engine/scene/Component.h"

namespace BunnyHop {

// Marks an object of a level; it has no behaviour.
class PlaySoundAndDestroy : public Component {};

} // namespace BunnyHop
