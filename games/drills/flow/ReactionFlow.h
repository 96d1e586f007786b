/*
 * Offers the drill's description by itself, or adds it to a catalogue.
 */
#pragma once

#include "games/drills/kit/Drill.h"

namespace ReactionFlow {

Drill ReactionFlowDrill();
void AddReactionFlow(GameCatalogue& games);

} // namespace ReactionFlow
