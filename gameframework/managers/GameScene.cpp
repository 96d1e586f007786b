/*
 * Assembles the scene of a single game from a tile and a callback. The manager gets its tile
 * first, because the choice of landing view and the body setup are both read from it; the callback
 * then fills the game object, and the core it returns is what the screens are attached to.
 */
#include "gameframework/managers/GameScene.h"

#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/GameScreens.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "progression/mods/ModManager.h"

// The view with the strip of mods has one Play button. Games with more to choose keep their usual view, which
// gets a button for the mods.
static bool OpensOnItsMods(const GameTile& tile) {
    // With no mod manager, or no catalogue for this game, the usual view opens.
    const Ref<ModManager>& mods = ModManager::Instance();
    const bool hasOneWayToPlay = tile.games.size() == 1 && !tile.flexibleNumberOfPlayers;
    return hasOneWayToPlay && mods && mods->GetModCatalog(tile.primaryGame()->id);
}

void BuildGameScene(SceneObject& scene, const Template<GameTile>& tile,
    const std::function<ARGameCore&(SceneObject& game)>& fillGame) {
    scene.Add("Manager").Add<SingleClassicARGameManager>([&](SingleClassicARGameManager& manager) {
        manager.gameTilePrefab = tile;
        manager.useGameLandingView = OpensOnItsMods(manager.gameTilePrefab.prototype());
        manager.setupInstructionViewPrefab = SetupInstructionView::StandardTemplate();
        manager.mainGameObject = scene.Add("Game", [&](SceneObject& game) {
            // Switched off before it is filled, so that nothing added by the callback starts
            // running early.
            game.SetActive(false);
            ARGameCore& core = fillGame(game);
            const SetupInstructionType body = manager.gameTilePrefab.prototype().setupInstructionType;
            manager.gameUIManager = AddGameScreens(game, core, body);
        });
    });
}
