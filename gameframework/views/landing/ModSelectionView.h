/*
 * Declares the page that lists a game's mods, where the view owns its model from construction and
 * the catalog can be replaced while the page is open.
 */
#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/ui/View.h"
#include "foundation/ui/ViewModel.h"
#include "progression/mods/ModCatalog.h"

class ModSelectionViewModel : public ViewModel {
public:
    ReactiveProperty<std::shared_ptr<ModCatalog>> modCatalogStream;

    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapUseMod;
    // Each message about a mod carries its catalog too, so a listener need not look it up.
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapRemoveMod;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapInfo;
};

// The mods of a game, to be used or put away.
class ModSelectionView : public View {
public:
    const std::shared_ptr<ModSelectionViewModel> model = std::make_shared<ModSelectionViewModel>();

    bool OnBackPressed() override { return false; }
};
