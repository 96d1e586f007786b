#pragma once

#include "games/pong/simulation/Tick.h"

// The rules of a match: who serves, what counts, and when it ends.
namespace VidirIror::VidirIrorGamePlaySystem {

void UpdateInitialServingPlayer(Tick& tick);
void UpdateFrontWall(Tick& tick);
void UpdateState(Tick& tick);

void AddScore(Tick& tick, int playerId, int delta);
void AddGamePoint(Tick& tick, int playerId);

} // namespace VidirIror::VidirIrorGamePlaySystem
