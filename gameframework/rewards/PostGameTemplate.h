#pragma once

#include "progression/postgame/BunnyHopSummaryView.h"
#include "progression/postgame/PostGameUIViewManager.h"

// How the show after a game looks, with all of its screens but the one that a game brings.
Template<PostGameUIViewManager> PostGameTemplate(Template<RewardSystem::BunnyHopSummaryView> bunnyHopSummary);
