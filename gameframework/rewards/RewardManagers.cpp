#include "gameframework/rewards/RewardManagers.h"

#include "engine/core/World.h"
#include "gameframework/rewards/PostGameTemplate.h"
#include "progression/ProgressManager.h"
#include "progression/RewardManager.h"
#include "progression/mods/ModManager.h"

void AddRewardManagers(std::vector<ModCatalogConfig> mods) {
    Scenes& scenes = World::Current().scenes;
    SceneObject& managers = scenes.root().Add("Rewards");
    scenes.KeepThroughLoads(managers);
    managers.Add<ModManager>([&](ModManager& manager) { manager.modCatalogConfigs = std::move(mods); });
    managers.Add<ProgressManager>();
    RewardManager& rewards = managers.Add<RewardManager>();
    rewards.postGameUIViewManagerTemplate = PostGameTemplate();
    rewards.genericRewardItemCatalog = std::make_shared<RewardItemCatalog>();
    rewards.genericRewardItemCatalog->autoGenerateRewardItemsFromAllMods = true;
}
