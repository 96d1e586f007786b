/*
 * Offers the two-player reaction duel and its entry into the catalogue.
 */
#pragma once

#include "games/drills/kit/Drill.h"

namespace ReactionDuel {

Drill ReactionDuelDrill();
void AddReactionDuel(GameCatalogue& games);

} // namespace ReactionDuel
