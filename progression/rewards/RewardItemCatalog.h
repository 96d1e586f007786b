#pragma once

#include "progression/rewards/ModRewardItem.h"

#include <map>

struct RewardItemDropTableRow {
    RewardItemRarity rarity;
    float probability; // a weight: they need not add up to 1
};

using DropTable = std::map<RewardItemRarity, float>;

// What draws choose from.
struct RewardItemCatalog {
    bool autoGenerateRewardItemsFromAllMods = false; // one unit of each, in place of the list
    std::vector<std::shared_ptr<ModRewardItem>> modRewardItems;
    std::vector<RewardItemDropTableRow> dropTableRows {
        {RewardItemRarity::Common, 0.6f}, {RewardItemRarity::Rare, 0.3f}, {RewardItemRarity::Epic, 0.1f}};

    RewardItems rewardItems() const;
    DropTable dropTable() const; // throws if a rarity has two rows
};

// Roulette-wheel selection of a rarity among those that the items have, then one of its items by even chance.
// There must be at least one item.
std::shared_ptr<RewardItem> PickRewardItem(const RewardItems& items, const DropTable& dropTable);
