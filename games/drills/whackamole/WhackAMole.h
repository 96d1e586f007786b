/*
 * Offers the drills for one and two players, and their entry in a catalogue.
 */
#pragma once

#include "games/drills/kit/Drill.h"

namespace WhackAMole {

Drill WhackAMoleDrill();
Drill WhackAMoleForTwoDrill();

void AddWhackAMole(GameCatalogue& games);
void AddWhackAMoleForTwo(GameCatalogue& games);

} // namespace WhackAMole
