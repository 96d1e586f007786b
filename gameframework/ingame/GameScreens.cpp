#include "gameframework/ingame/GameScreens.h"

#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "pose/CvDetectionManager.h"

GameUIManager& AddGameScreens(SceneObject& game, ARGameCore& core, SetupInstructionType body) {
    GameUIManager* screens = nullptr;
    game.Add("GameScreens", [&](SceneObject& object) {
        screens = &object.Add<GameUIManager>();
        screens->arGameCore = core;
        screens->cvDetectionManager = core.detectionManager;
        screens->gameControlViewPrefab = GameControlView::StandardTemplate();
        screens->gameSummaryViewPrefab = GameSummaryView::StandardTemplate();
        screens->sessionVideoViewPrefab = SessionVideoView::StandardTemplate();

        const int playerCount = core.detectionManager->numOfPlayers;
        screens->gameSetupView = GameSetupView::StandardTemplate(playerCount, body).Instantiate(object);
        screens->gameSetupView->recordingManager = core.recordingManager;
        AddCameraNotice(object, core);
    });
    return *screens;
}
