#pragma once

#include "games/pong/simulation/Tick.h"

// Shortens the time step when the ball is about to pass a person's paddle, who may still save it.
namespace VidirIror::VidirIrorSlowMotionSystem {

void Update(Tick& tick);

} // namespace VidirIror::VidirIrorSlowMotionSystem
