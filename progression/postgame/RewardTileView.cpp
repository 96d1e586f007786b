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
            ShowMod(*mod);
    });
}

void RewardTileView::ShowMod(const Mod& mod) {
    if (showsModImage)
        imageLoader_.Show(mod.modConfig->image, tileImage);
    if (gameLabel)
        gameLabel->Follow(TitleOfGame(ModManager::Instance()->GameOf(mod.id())));
}

std::string RewardTileView::GetTitle(const RewardItem* item) {
    const auto* modItem = dynamic_cast<const ModRewardItem*>(item);
    return modItem ? fmt::format("+{}", modItem->count) : "";
}

// Mods of other kinds leave both lines empty.
static std::string KindOf(const Mod& mod) {
    if (mod.isConsumable())
        return Localized("reward_consumable").Text();
    return mod.isDurable() ? Localized("reward_durable").Text() : "";
}

static std::string ProgressOf(const Mod& mod) {
    const ModState& state = *mod.modState;
    if (mod.isConsumable())
        return fmt::format("{} / {}", state.inventoryCount, mod.modConfig->maxInventoryCount);
    if (!mod.isDurable())
        return "";
    if (mod.isLocked())
        return fmt::format("{} / {}", state.unlockCount, mod.modConfig->requiredUnlockCount);
    return Localized("reward_unlocked").Text();
}

std::string RewardTileView::GetProgress(const RewardItem* item) {
    const std::shared_ptr<Mod> mod = ModIn(item);
    if (!mod)
        return "";
    return fmt::format("{}\n{}\n{}", mod->DisplayName(), KindOf(*mod), ProgressOf(*mod));
}

} // namespace RewardSystem
