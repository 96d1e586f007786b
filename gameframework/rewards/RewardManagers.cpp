/*
 * Sets up one object that holds the managers of mods, progress and rewards, and gives the reward
 * manager its screens and catalogue. A World has to be current when it is called.
 */
#include "gameframework/rewards/RewardManagers.h"

#include "engine/core/World.h"
#include "gameframework/rewards/PostGameTemplate.h"
#include "progression/ProgressManager.h"
#include "progression/RewardManager.h"

void AddRewardManagers(std::vector<ModCatalogConfig> mods, ModManager::GameTitle gameTitle,
    Template<RewardSystem::BunnyHopSummaryView> bunnyHopSummary) {
    Scenes& scenes = World::Current().scenes;
    SceneObject& managers = scenes.root().Add("Rewards");
    // Without this, loading another scene would remove the managers, even in the middle of a show.
    scenes.KeepThroughLoads(managers);
    managers.Add<ModManager>([&](ModManager& manager) {
        manager.modCatalogConfigs = std::move(mods);
        manager.gameTitle = std::move(gameTitle);
    });
    managers.Add<ProgressManager>();
    RewardManager& rewards = managers.Add<RewardManager>();
    rewards.postGameUIViewManagerTemplate = PostGameTemplate(std::move(bunnyHopSummary));
    rewards.genericRewardItemCatalog = std::make_shared<RewardItemCatalog>();
    rewards.genericRewardItemCatalog->autoGenerateRewardItemsFromAllMods = true;
}
