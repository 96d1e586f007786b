#include "progression/postgame/RewardTileView.h"

#include "engine/ui/Label.h"
#include "progression/rewards/ModRewardItem.h"

#include <fmt/format.h>

namespace RewardSystem {

void RewardTileView::SetModel(std::shared_ptr<RewardTileViewModel> model) {
    model_ = std::move(model);
    binding_ = Lifetime();
    model_->rewardItem.Subscribe(binding_, [this](const std::shared_ptr<RewardItem>& item) {
        title->SetText(GetTitle(item.get()));
        progressLabel->SetText(GetProgress(item.get()));
    });
}

std::string RewardTileView::GetTitle(const RewardItem* item) {
    const auto* modItem = dynamic_cast<const ModRewardItem*>(item);
    return modItem ? fmt::format("+{}", modItem->count) : "";
}

std::string RewardTileView::GetProgress(const RewardItem* item) {
    const auto* modItem = dynamic_cast<const ModRewardItem*>(item);
    const std::shared_ptr<Mod> mod = modItem ? modItem->mod() : nullptr;
    if (!mod)
        return "";
    std::string kind;
    std::string progress;
    if (mod->isConsumable()) {
        kind = Localized("reward_consumable").Text();
        progress = fmt::format("{} / {}", mod->modState->inventoryCount, mod->modConfig->maxInventoryCount);
    } else if (mod->isDurable()) {
        kind = Localized("reward_durable").Text();
        progress = mod->isLocked()
            ? fmt::format("{} / {}", mod->modState->unlockCount, mod->modConfig->requiredUnlockCount)
            : Localized("reward_unlocked").Text();
    }
    return fmt::format("{}\n{}\n{}", mod->DisplayName(), kind, progress);
}

} // namespace RewardSystem
