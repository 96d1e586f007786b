#pragma once

#include "progression/mods/Mod.h"
#include "progression/rewards/RewardItem.h"

// Some units of one mod.
class ModRewardItem : public RewardItem {
public:
    ModRewardItem(RewardItemRarity itemRarity, ModId id, int units)
        : RewardItem(itemRarity), modId(id), count(units) {}

    ModId modId;
    int count;

    std::shared_ptr<Mod> mod() const; // none without a ModManager

    bool IsObtainable() const override; // a consumable one always, a durable one until it is unlocked
    void Obtain() override;
    std::string AggregationKey() const override;
    std::shared_ptr<RewardItem> Aggregate(const RewardItem& other) const override;
    std::string ToString() const;

private:
    std::shared_ptr<Mod> RequireMod() const;
};
