/*
 * Replaces the home scene with that of a game, behind a transition view. The manager is disabled
 * first, then the transition covers the screen, the place in the home view is saved and the scene
 * is loaded. On failure the manager and the view are restored, or the home scene is loaded again
 * if it is gone, and the error goes on to the caller.
 */
#include "home/flows/GameLaunchFlow.h"

#include "engine/core/Stopwatch.h"
#include "engine/core/World.h"
#include "foundation/analytics/ContentEvents.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/ui/SceneTransitionView.h"
#include "home/HomeUISceneManager.h"
#include "home/HomeView.h"

Task<void> GameLaunchFlow::OpenGameTileDetailsView(Ref<GameTile> tile) {
    // A name of nothing but blanks, such as "  ", counts as missing too. The message needs the
    // tile's primary game.
    if (tile->gameSceneName.find_first_not_of(" \t\n\r") == std::string::npos)
        throw std::runtime_error("Unable to open game "
            + std::string(GameIdMethods::Name(tile->primaryGame()->id)) + ": gameSceneName is not defined.");
    co_await OpenStandaloneGamePlayScene(tile, nullptr);
}

namespace {

struct GameScene {
    std::string name;
    GameId game;
    bool isAddressable;
};

Task<void> Load(GameScene scene) {
    if (scene.isAddressable)
        co_await AddressableSceneLoader::shared().LoadSceneAsync(scene.name, LoadMode::Single);
    else
        co_await World::Current().scenes.Load(scene.name, LoadMode::Single);
}

// The home screen goes on the way. If it is already gone when something fails, it comes back.
Task<void> Replace(Ref<SceneObject> home, GameScene scene, Stopwatch transitionTimer) {
    // The task is kept because it is awaited twice: first only for its outcome, so that there is
    // time to clean up, then to throw its error. The reference to the home object becomes empty
    // once that object is destroyed; while it is still there, loading it again would be needless.
    const Task<void> loading = Load(scene);
    if (co_await Outcome(loading) == TaskStatus::Succeeded)
        Analytics::TransitToGameScene(GameIdMethods::StringValue(scene.game), scene.name,
            transitionTimer.milliseconds(), scene.isAddressable);
    else if (!home)
        co_await World::Current().scenes.Load("HomeUIScene", LoadMode::Single);
    co_await loading; // throws what went wrong
}

} // namespace

Task<void> GameLaunchFlow::OpenStandaloneGamePlayScene(
    Ref<GameTile> gameTile, std::shared_ptr<ActivityBase> game) {
    if (!game && !gameTile)
        co_return;
    // The game takes precedence for the name and id, but only a tile can make the scene
    // addressable. A game without a tile is therefore loaded through the world's scenes.
    const GameScene scene {.name = game ? game->sceneName : gameTile->gameSceneName,
        .game = game ? game->id : gameTile->primaryGame()->id,
        .isAddressable = gameTile && gameTile->isAddressable()};
    Stopwatch transitionTimer;
    transitionTimer.Start();
    manager.SetEnabled(false); // the back key has no meaning now
    const Ref<View> transition =
        co_await manager.PushGamePlayTransitionView(SceneTransitionView::StandardTemplate(), 1);
    if (manager.homeView)
        manager.homeView->SavePlace(gameTile);

    // Replace takes everything by value and doesn't use this flow, since the manager and its flows
    // may be destroyed by the very load it waits for.
    const Task<void> loading = Replace(manager.object(), scene, transitionTimer);
    if (co_await Outcome(loading) == TaskStatus::Succeeded)
        co_return;
    // Only a failure with the home scene still there needs this: the manager takes input again,
    // and the transition no longer covers the screen.
    manager.SetEnabled(true);
    if (transition)
        co_await manager.CloseView(transition);
    co_await loading; // throws
}
