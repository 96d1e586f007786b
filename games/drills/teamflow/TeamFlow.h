#pragma once

#include "games/drills/kit/Drill.h"

namespace TeamFlow {

Drill TeamFlowDrill();
Drill FlowSurvivalDrill(); // it shares the other one's id, and so has no best score of its own

void AddTeamFlow(GameCatalogue& games);
void AddFlowSurvival(GameCatalogue& games);

} // namespace TeamFlow
