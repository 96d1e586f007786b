/*
 * Draws one mod into the elements of its tile. OnStart keeps the template's outline colour and
 * subscribes to the model; after that a mod set in modStream or a refreshView message leads to
 * RefreshView, which fills in counts, texts and lock and then updates outline and picture.
 */
#include "gameframework/views/landing/mods/ModSelectionTileView.h"

#include <fmt/format.h>

void ModSelectionTileView::OnStart() {
    // Has to be read before a refresh can paint activatedOutlineColor over it.
    nonActivatedOutlineColor_ = backgroundMpImage->look.outlineColor;
    SetupBindings();
}

void ModSelectionTileView::SetupBindings() {
    model->modStream.Subscribe(*this, [this](const std::shared_ptr<Mod>& mod) { RefreshView(mod); });
    model->refreshView.Subscribe(*this, [this] { RefreshView(model->modStream.value()); });
}

static LocalizedString KindOf(const Mod& mod) {
    if (mod.isConsumable())
        return Localized("mods_consumable");
    return Localized(mod.isDurable() ? "mods_durable" : "mods_unknown");
}

void ModSelectionTileView::RefreshView(const std::shared_ptr<Mod>& mod) {
    if (!mod)
        return;
    const ModConfig& config = *mod->modConfig;
    // A locked mod shows its progress towards unlocking, an unlocked one its stock: an unlockCount
    // of 2 with 5 required gives a bar at 0.4 and the text "2 / 5".
    const int current = mod->isLocked() ? mod->modState->unlockCount : mod->modState->inventoryCount;
    const int target = mod->isLocked() ? config.requiredUnlockCount : config.maxInventoryCount;
    lockOverlay->SetActive(mod->isLocked());
    if (nameText)
        nameText->Follow(config.name);
    consumableTypeText->Follow(KindOf(*mod));
    // The casts keep the fraction that int division would drop; a target of 0 gives an empty bar
    // instead of a division by zero.
    progressMpImage->fillAmount = target == 0 ? 0 : float(current) / float(target);
    countText->SetText(fmt::format("{} / {}", current, target));
    UpdateBackground(mod->isActive());
    UpdateTileImage();
}

void ModSelectionTileView::UpdateBackground(bool isActive) {
    backgroundMpImage->look.outlineColor = isActive ? activatedOutlineColor : nonActivatedOutlineColor_;
}

void ModSelectionTileView::UpdateTileImage() {
    if (const std::shared_ptr<Mod>& mod = model->modStream.value())
        imageLoader_.Show(mod->modConfig->image, tileImage);
}
