/*
 * Offers the description of the pose game, or adds it to a catalogue.
 */
#pragma once

#include "games/drills/kit/Drill.h"

namespace Tarn::HoleInAWall {

Drill PoseDrill();
void AddPoseGame(GameCatalogue& games);

} // namespace Tarn::HoleInAWall
