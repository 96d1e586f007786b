#pragma once

#include "games/pong/simulation/Tick.h"

// Puts the paddles where the players, or the computer, want them.
namespace VidirIror::VidirIrorPaddleSystem {

void CreatePaddles(Tick& tick, int player);
void Update(Tick& tick);

// Player 1 faces the other way, so x is mirrored there.
Fixed3 ComputePaddlePosition(Fixed2 normalizedPosition, const VidirIrorGameSpec& tuning, int player);
Fixed2 ComputeNormalizedPosition(const VidirIrorGameSpec& tuning, Fixed3 position);

Fixed2 EstimatePaddleVelocity(const Tick& tick, const VidirIrorPaddle& paddle);

} // namespace VidirIror::VidirIrorPaddleSystem
