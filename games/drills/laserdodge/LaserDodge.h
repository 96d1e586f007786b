/*
 * Offers the laser drill's description, and its entry in the catalogue.
 */
#pragma once

#include "games/drills/kit/Drill.h"

namespace LaserDodge {

Drill LaserDodgeDrill();
void AddLaserDodge(GameCatalogue& games);

} // namespace LaserDodge
