/*
 * Declares the drill's description and the call that adds it to a catalogue.
 */
#pragma once

#include "games/drills/kit/Drill.h"

namespace ConeKnockout {

Drill ConeKnockoutDrill();
void AddConeKnockout(GameCatalogue& games);

} // namespace ConeKnockout
