#pragma once

#include "games/pong/simulation/Tick.h"

// Does what the players have sent for this tick.
namespace VidirIror::VidirIrorCommandsSystem {

void TakeRunData(Tick& tick); // before all else, so that new paddles move at once
void Update(Tick& tick);      // after all else

} // namespace VidirIror::VidirIrorCommandsSystem
