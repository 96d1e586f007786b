#include "progression/postgame/RewardTileView.h"

#include "engine/ui/Label.h"
#include "progression/mods/ModManager.h"
#include "progression/rewards/ModRewardItem.h"

#include <fmt/format.h>

namespace RewardSystem {

static std::shared_ptr<Mod> ModIn(const RewardItem* item) {
    const auto* modItem = dynamic_cast<const ModRewardItem*>(item);
    return modItem ? modItem->mod() : nullptr;
}

void RewardTileView::SetModel(std::shared_ptr<RewardTileViewModel> model) {
    model_ = std::move(model);
    binding_ = Lifetime();
    model_->rewardItem.Subscribe(binding_, [this](const std::shared_ptr<RewardItem>& item) {
        title->SetText(GetTitle(item.get()));
        progressLabel->SetText(GetProgress(item.get()));
        if (const std::shared_ptr<Mod> mod = ModIn(item.get()))
            imageLoader_.Show(mod->modConfig->image, tileImage);
    });
}

std::string RewardTileView::GetTitle(const RewardItem* item) {
    const auto* modItem = dynamic_cast<const ModRewardItem*>(item);
    return modItem ? fmt::format("+{}", modItem->count) : "";
}

static std::string StateOf(const Mod& mod) {
    const ModState& state = *mod.modState;
    if (mod.isLocked())
        return Localized("reward_needs_more")
            .With("count", std::to_string(mod.modConfig->requiredUnlockCount - state.unlockCount))
            .Text();
    if (mod.isDurable())
        return Localized("reward_unlocked").Text();
    return fmt::format(
        "{} {}/{}", Localized("reward_ready").Text(), state.inventoryCount, mod.modConfig->maxInventoryCount);
}

std::string RewardTileView::GetProgress(const RewardItem* item) {
    const std::shared_ptr<Mod> mod = ModIn(item);
    if (!mod)
        return "";
    const std::string game = ModManager::Instance()->GameTitleOf(mod->id()).Text();
    return fmt::format("{}\n{}\n{}", mod->DisplayName(), game, StateOf(*mod));
}

} // namespace RewardSystem
