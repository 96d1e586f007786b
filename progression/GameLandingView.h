#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/ui/View.h"
#include "foundation/ui/ViewModel.h"
#include "progression/mods/ModCatalog.h"

// What the landing view with the game's mods shows.
class GameLandingViewModel : public ViewModel {
public:
    GameLandingViewModel(Ref<const GameTile> tile, std::shared_ptr<ModCatalog> catalog)
        : gameTile(std::move(tile)), modCatalog(std::move(catalog)) {}

    ReactiveProperty<Ref<const GameTile>> gameTile;
    ReactiveProperty<std::shared_ptr<ModCatalog>> modCatalog;

    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onTapPlay;
    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapMod;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapInfo;
};

class GameLandingView : public View {
public:
    virtual void SetModel(std::shared_ptr<GameLandingViewModel> model) = 0;
};
