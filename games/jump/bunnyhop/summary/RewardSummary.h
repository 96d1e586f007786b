#pragma once

#include "progression/postgame/BunnyHopSummaryView.h"

namespace BunnyHop {

// In place of the usual summary while mods are switched on.
Template<RewardSystem::BunnyHopSummaryView> RewardSummary();

} // namespace BunnyHop
