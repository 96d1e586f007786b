#include "gameframework/managers/GameScene.h"

#include "gameframework/ingame/GameScreens.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/managers/SingleClassicARGameManager.h"

void BuildGameScene(SceneObject& scene, const Template<GameTile>& tile,
    const std::function<ARGameCore&(SceneObject& game)>& fillGame) {
    scene.Add("Manager").Add<SingleClassicARGameManager>([&](SingleClassicARGameManager& manager) {
        manager.gameTilePrefab = tile;
        manager.setupInstructionViewPrefab = SetupInstructionView::StandardTemplate();
        manager.mainGameObject = scene.Add("Game", [&](SceneObject& game) {
            game.SetActive(false);
            ARGameCore& core = fillGame(game);
            const SetupInstructionType body = manager.gameTilePrefab.prototype().setupInstructionType;
            manager.gameUIManager = AddGameScreens(game, core, body);
        });
    });
}
