/*
 * Offers the box drill, by itself or entered in a catalogue.
 */
#pragma once

#include "games/drills/kit/Drill.h"

namespace Game::ActivityRules {

Drill BoxAttackDrill();
void AddBoxAttack(GameCatalogue& games);

} // namespace Game::ActivityRules
