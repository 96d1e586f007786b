#include "progression/rewards/ModRewardItem.h"

#include "progression/mods/ModManager.h"

#include <fmt/format.h>

std::shared_ptr<Mod> ModRewardItem::mod() const {
    const Ref<ModManager>& manager = ModManager::Instance();
    return manager ? manager->GetMod(modId) : nullptr;
}

std::shared_ptr<Mod> ModRewardItem::RequireMod() const {
    const std::shared_ptr<Mod> found = mod();
    if (!found)
        throw std::runtime_error(fmt::format("Unable to look up mod data {}", NameOf(modId)));
    return found;
}

bool ModRewardItem::IsObtainable() const {
    const std::shared_ptr<Mod> given = RequireMod();
    return given->isConsumable() || (given->isDurable() && given->isLocked());
}

void ModRewardItem::Obtain() {
    const std::shared_ptr<Mod> given = RequireMod();
    if (!given->isConsumable() && !given->isDurable())
        throw std::logic_error("This consumable type is not implemented");
    given->IncrementUnlockOrInventoryCount(count);
    ModManager::Instance()->UpdateMod(*given);
}

std::string ModRewardItem::AggregationKey() const {
    return fmt::format("mod_{}", mod() ? NameOf(modId) : "");
}

std::shared_ptr<RewardItem> ModRewardItem::Aggregate(const RewardItem& other) const {
    const auto* same = dynamic_cast<const ModRewardItem*>(&other);
    if (!same || same->AggregationKey() != AggregationKey())
        throw std::invalid_argument("Cannot aggregate RewardItems of different type");
    return std::make_shared<ModRewardItem>(rarity, modId, count + same->count);
}

std::string ModRewardItem::ToString() const {
    return fmt::format("[ModRewardItem]: ModId = {}, Count = {}", NameOf(modId), count);
}
