/*
 * Connects a screen manager with a game's core, gives it the templates it opens later, and builds
 * the set-up view and the camera notice below its object at once. The core needs its detection
 * manager by then.
 */
#include "gameframework/ingame/GameScreens.h"

#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/ingame/summary/GameSummaryViewTextContainer.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "pose/CvDetectionManager.h"

void AddScreensTo(GameUIManager& manager, ARGameCore& core, SetupInstructionType body) {
    manager.arGameCore = core;
    manager.cvDetectionManager = core.detectionManager;
    manager.gameControlViewPrefab = GameControlView::StandardTemplate();
    manager.gameSummaryViewPrefab = GameSummaryView::StandardTemplate();
    // Changes the template, so each summary made from it has the setting. Inactive objects are
    // searched too, as results that are still hidden would be left out otherwise.
    manager.gameSummaryViewPrefab.Change([](GameSummaryView& view) {
        for (const auto& result :
            view.object().FindAllInChildren<GameSummaryViewTextContainer>(Search::InactiveToo))
            result->groupsDigits = false; // as in play and in the history
    });
    manager.sessionVideoViewPrefab = SessionVideoView::StandardTemplate();

    // Read once, so the number of players must be final before the screens are added.
    const int playerCount = core.detectionManager->numOfPlayers;
    manager.gameSetupView = GameSetupView::StandardTemplate(playerCount, body).Instantiate(manager.object());
    manager.gameSetupView->followsPlayersWhileStablizing = true;
    manager.gameSetupView->recordingManager = core.recordingManager;
    // Else the video of the game would begin with it.
    manager.gameSetupView->enableSetupRecording = GameSetupView::IsRecordingWanted();
    AddCameraNotice(manager.object(), core);
}
