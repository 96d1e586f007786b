#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "home/flows/HomeFlow.h"

class ActivityBase;
class GameTile;

// Hands over to the scene of a game. If that can't be loaded, the home screen can be used as before.
class GameLaunchFlow : public HomeFlow {
public:
    using HomeFlow::HomeFlow;

    Task<void> OpenGameTileDetailsView(Ref<GameTile> tile);
    // Of the game, if there is one, else of the tile.
    Task<void> OpenStandaloneGamePlayScene(Ref<GameTile> gameTile, std::shared_ptr<ActivityBase> game);
};
