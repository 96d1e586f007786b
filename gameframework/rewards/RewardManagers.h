#pragma once

#include "engine/scene/Template.h"
#include "progression/mods/ModManager.h"
#include "progression/postgame/BunnyHopSummaryView.h"

// The managers of mods, coins and rewards, for as long as the World lives. Chests draw from all these mods.
// Nothing of them is seen unless `Utils::isModEnabled()`.
void AddRewardManagers(std::vector<ModCatalogConfig> mods, ModManager::GameTitle gameTitle = {},
    Template<RewardSystem::BunnyHopSummaryView> bunnyHopSummary = {});
