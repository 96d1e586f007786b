#pragma once

#include "games/drills/kit/Drill.h"

namespace DribbleDrill {

// The three share a tile and a scene.
Drill SingleTargetDrill();
Drill DoubleTargetDrill();
Drill BallControlDrill();

void AddDribbleGames(GameCatalogue& games);

} // namespace DribbleDrill
