#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "foundation/ui/ViewManager.h"
#include "home/flows/HomeFlow.h"

class GameTile;

// The home screen, and what its tiles ask for before a game can be entered.
class TileFlow : public HomeFlow {
public:
    using HomeFlow::HomeFlow;

    Task<void> OpenActivityHomeView(Animated animated);
    Task<void> ShowNotEnoughSpacePrompt(Ref<GameTile> tile);
    Task<void> ShowDeleteGameCachePrompt(Ref<GameTile> tile);

private:
    Task<void> EnterIfWanted(Ref<GameTile> tile);
};
