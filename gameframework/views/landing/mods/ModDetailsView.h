/*
 * Declares the page for one mod together with its model, which pairs the mod with its catalog and
 * carries the messages for closing and using it.
 */
#pragma once

#include "engine/ui/Elements.h"
#include "foundation/ui/View.h"
#include "foundation/ui/ViewModel.h"
#include "progression/landing/ModPictureLoader.h"
#include "progression/mods/ModCatalog.h"

class ModDetailsViewModel : public ViewModel {
public:
    ModDetailsViewModel(std::shared_ptr<ModCatalog> catalog, std::shared_ptr<Mod> shownMod)
        : modCatalog(std::move(catalog)), mod(std::move(shownMod)) {}

    // Fixed for the life of the model, so the page can read them again on each update; showing
    // another mod takes a new model.
    const std::shared_ptr<ModCatalog> modCatalog;
    const std::shared_ptr<Mod> mod;

    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapUseMod;
};

// One mod, and what it does.
class ModDetailsView : public View {
public:
    // Set by the template
    Ref<Label> gameNameText;
    Ref<Label> modNameText;
    Ref<Label> descriptionText;
    Ref<UIImage> tileImage;
    // Hidden while the mod is active; otherwise its colour tells whether the mod can be activated.
    Ref<Graphic> useButton;
    Ref<Button> closeButton; // may be missing
    Color disabedUseButtonColor;

    void SetModel(std::shared_ptr<ModDetailsViewModel> model) {
        model_ = std::move(model);
    } // before it starts

    void UpdateView();
    void UpdateTileImage();
    void OnClosePressed();
    void OnTapUseModButton(); // and closes
    bool OnBackPressed() override { return false; }

protected:
    void OnEnabled() override;
    void OnStart() override;

private:
    std::shared_ptr<ModDetailsViewModel> model_;
    // Empty until OnStart, which is also how OnEnabled knows that the page has not started yet.
    std::optional<Color> nonActivatedUseButtonColor_; // from the start on
    ModPictureLoader imageLoader_ {"tile"};
};
