#include "progression/rewards/RewardItemCatalog.h"

#include "engine/core/Random.h"
#include "progression/mods/ModManager.h"

#include <optional>
#include <set>

RewardItems RewardItemCatalog::rewardItems() const {
    if (!autoGenerateRewardItemsFromAllMods)
        return {modRewardItems.begin(), modRewardItems.end()};
    RewardItems items;
    std::set<ModId> listed;
    for (const ModCatalogConfig& catalog : ModManager::Instance()->modCatalogConfigs)
        for (const std::shared_ptr<const ModConfig>& mod : catalog.mods)
            if (listed.insert(mod->id).second)
                items.push_back(std::make_shared<ModRewardItem>(RewardItemRarity(mod->rarity), mod->id, 1));
    return items;
}

DropTable RewardItemCatalog::dropTable() const {
    DropTable table;
    for (const RewardItemDropTableRow& row : dropTableRows)
        if (!table.emplace(row.rarity, row.probability).second)
            throw std::invalid_argument("The drop table has two rows for one rarity");
    return table;
}

static std::vector<RewardItemRarity> CandidateRarities(const RewardItems& items, const DropTable& dropTable) {
    std::vector<RewardItemRarity> rarities;
    for (const std::shared_ptr<RewardItem>& item : items)
        if (dropTable.contains(item->rarity) && std::ranges::count(rarities, item->rarity) == 0)
            rarities.push_back(item->rarity);
    return rarities;
}

// None if the wheel stops at its very end, or has no fields.
static std::optional<RewardItemRarity> SpinWheel(
    const std::vector<RewardItemRarity>& rarities, const DropTable& dropTable) {
    float sum = 0;
    for (const RewardItemRarity rarity : rarities)
        sum += dropTable.at(rarity);
    float rest = Rng().Between(0, sum);
    for (const RewardItemRarity rarity : rarities) {
        if (rest < dropTable.at(rarity))
            return rarity;
        rest -= dropTable.at(rarity);
    }
    return std::nullopt;
}

static RewardItems ItemsOfRarity(RewardItems items, RewardItemRarity rarity) {
    std::erase_if(
        items, [rarity](const std::shared_ptr<RewardItem>& item) { return item->rarity != rarity; });
    return items;
}

std::shared_ptr<RewardItem> PickRewardItem(const RewardItems& items, const DropTable& dropTable) {
    const std::vector<RewardItemRarity> rarities = CandidateRarities(items, dropTable);
    RewardItems choice =
        ItemsOfRarity(items, SpinWheel(rarities, dropTable).value_or(RewardItemRarity::Common));
    if (choice.empty())
        choice = rarities.empty() ? items : ItemsOfRarity(items, rarities.back());
    return choice[Rng().Below(choice.size())];
}
