/*
 * Shows one mod and announces when the player wants to use it or leave, redrawing on start, on
 * each later enabling and after use.
 */
#include "gameframework/views/landing/mods/ModDetailsView.h"

#include "engine/ui/interaction/Selection.h"
#include "progression/mods/ModManager.h"

void ModDetailsView::OnStart() {
    // The template's colour must be saved before UpdateView, which may replace it with the
    // disabled one.
    nonActivatedUseButtonColor_ = useButton->color;
    UpdateView();
    if (useButton->object().IsActive())
        Select(useButton->object());
    else if (closeButton)
        Select(closeButton->object());
}

void ModDetailsView::OnEnabled() {
    // Until OnStart has saved the colour, enabling does nothing; OnStart draws the page itself.
    if (nonActivatedUseButtonColor_)
        UpdateView();
}

void ModDetailsView::UpdateView() {
    if (!model_)
        return;
    const Mod& mod = *model_->mod;
    gameNameText->Follow(TitleOfGame(model_->modCatalog->gameId));
    modNameText->Follow(mod.modConfig->name);
    descriptionText->Follow(mod.modConfig->description);
    UpdateTileImage();
    useButton->object().SetActive(!mod.isActive());
    useButton->color =
        mod.activatable() ? nonActivatedUseButtonColor_.value_or(useButton->color) : disabedUseButtonColor;
}

void ModDetailsView::UpdateTileImage() { imageLoader_.Show(model_->mod->modConfig->image, tileImage); }

void ModDetailsView::OnClosePressed() {
    if (model_)
        model_->onTapClose.Publish();
}

void ModDetailsView::OnTapUseModButton() {
    if (model_) {
        model_->onTapUseMod.Publish(model_->modCatalog, model_->mod);
        // Redraws after listeners have had their turn, since they may have changed the mod's
        // state.
        UpdateView();
    }
    OnClosePressed();
}
