/*
 * Holds what the phases of one game scene share: the chosen song, and the flags that decide
 * whether an end or an exit still counts. A phase is begun by an event of another controller or by
 * the coroutine before it.
 */
#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/app/SceneTransitionController.h"
#include "games/rhythm/app/SceneTransitionDataPasser.h"
#include "games/rhythm/app/ZUConfig.h"
#include "games/rhythm/beatmap/MusicMenuConfig.h"
#include "games/rhythm/play/EndGameInfo.h"
#include "games/rhythm/play/GameCoreController.h"
#include "games/rhythm/play/GameDataManager.h"
#include "games/rhythm/play/SummaryPageController.h"
#include "games/rhythm/setup/GameSetupController.h"
#include "games/rhythm/tutorial/GameTutorialController.h"
#include "games/rhythm/tutorial/InstructionVideoController.h"
#include "games/rhythm/ui/BusyFlag.h"

namespace Rhythm {

// Leads a game scene through its phases: instruction video, set-up, play or tutorial, summary, and away.
class GameCoordinator : public Component {
public:
    // Set by the scene
    ZUConfigPtr zuConfig;
    // From here to gameSetupController the references are used unchecked, so the scene must set
    // them.
    Ref<SummaryPageController> summaryPageController;
    Ref<GameCoreController> gameCoreController;
    Ref<SceneTransitionController> sceneTransitionController;
    Ref<GameSetupController> gameSetupController;
    // These may be missing.
    Ref<InstructionVideoController> instructionVideoController;
    Ref<GameTutorialController> gameTutorialController;
    // Without it, results are shown but not saved.
    Ref<GameDataManager> gameDataManager;

    // Both start the leaving and return without waiting for it; a call while one is under way does
    // nothing.
    void GoBackToMain();
    void ReloadGame();

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    void Configure();
    Task<void> StartRunningBeforeSetup();
    // True if the video is on show, in which case its events start the set-up and the caller must
    // not.
    Task<bool> TryToPresentVideo();
    Task<void> DismissVideoAndStartSetup();
    void StartSetup();
    void StartRunningAfterSetup();
    void StartTutorial();
    void StartGame();
    void HandleGameEnded(const EndGameInfo& info);
    void ShowSummary(const EndGameInfo& info);
    Task<void> Leave(SceneTransitionType type);

    // Filled in OnStart; the phases need its musicInfo to be set.
    GameplayConfig config_;
    bool isRetry_ = false;
    // Set by the first end of a play, cleared by the next start or by a failed exit without a
    // summary.
    bool hasEnded_ = false;
    BusyFlag leaving_;
};

} // namespace Rhythm
