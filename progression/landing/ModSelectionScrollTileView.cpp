/*
 * Draws the tile of one mod, again each time the model's stream brings one. Name and rarity colour
 * are set for every mod; then either the locked or the unlocked part is shown, and only that part
 * is filled in.
 */
#include "progression/landing/ModSelectionScrollTileView.h"

#include <fmt/format.h>

void ModSelectionScrollTileView::OnStart() {
    model->modStream.Subscribe(*this, [this](const std::shared_ptr<Mod>& mod) { RefreshView(mod); });
}

void ModSelectionScrollTileView::RefreshView(const std::shared_ptr<Mod>& mod) {
    if (!mod)
        return;
    UpdateIconBackground(mod->modConfig->rarity);
    title->Follow(mod->modConfig->name);
    lockedView->SetActive(mod->isLocked());
    unlockedView->SetActive(!mod->isLocked());
    if (mod->isLocked())
        ShowLocked(*mod);
    else
        ShowUnlocked(*mod);
}

void ModSelectionScrollTileView::UpdateIconBackground(ModRarity rarity) {
    // A rarity other than Epic or Rare gets the common colour.
    iconBackground->color = rarity == ModRarity::Epic ? epicModIconBackground
        : rarity == ModRarity::Rare                   ? rareModIconBackground
                                                      : commonModIconBackground;
}

void ModSelectionScrollTileView::ShowLocked(const Mod& mod) {
    const int has = mod.modState->unlockCount;
    const int needs = mod.modConfig->requiredUnlockCount;
    // Only durable mods show their progress, for example 1/3 after one of three units; for others
    // the values are set but hidden.
    durableProgress->object().SetActive(mod.isDurable());
    durableProgress->SetRange(0, float(needs));
    durableProgress->Set(float(has));
    durableProgressText->object().SetActive(mod.isDurable());
    durableProgressText->SetText(fmt::format("{}/{}", has, needs));
}

void ModSelectionScrollTileView::ShowUnlocked(const Mod& mod) {
    // Stored first, as UpdateIconImage takes no argument.
    iconImageReference_ = mod.modConfig->image;
    UpdateIconImage();
    appliedModIcon->SetActive(mod.isActive());
    consumableState->SetActive(mod.isConsumable());
    consumableCountText->SetText(
        fmt::format("{}/{}", mod.modState->inventoryCount, mod.modConfig->maxInventoryCount));
}
