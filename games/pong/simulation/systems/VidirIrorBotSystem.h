#pragma once

#include "games/pong/simulation/Tick.h"

// Decides which paddles the computer plays, and lets it play them.
namespace VidirIror::VidirIrorBotSystem {

void Update(Tick& tick);

} // namespace VidirIror::VidirIrorBotSystem
