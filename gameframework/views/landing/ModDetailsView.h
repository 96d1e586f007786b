/*
 * Declares a page for a single mod, where the model carries the catalog, the mod and the messages
 * for closing and using it, and concrete views supply SetModel.
 */
#pragma once

#include "foundation/ui/View.h"
#include "foundation/ui/ViewModel.h"
#include "progression/mods/ModCatalog.h"

class ModDetailsViewModel : public ViewModel {
public:
    // Both pointers are const members, so showing another mod takes a new model.
    ModDetailsViewModel(std::shared_ptr<ModCatalog> catalog, std::shared_ptr<Mod> shownMod)
        : modCatalog(std::move(catalog)), mod(std::move(shownMod)) {}

    const std::shared_ptr<ModCatalog> modCatalog;
    const std::shared_ptr<Mod> mod;

    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapUseMod;
};

// One mod, and what it does.
class ModDetailsView : public View {
public:
    virtual void SetModel(std::shared_ptr<ModDetailsViewModel> model) = 0;

    bool OnBackPressed() override { return false; }
};
