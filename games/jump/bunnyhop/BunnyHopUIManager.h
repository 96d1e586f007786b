#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/settings/JumpGameRecords.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"

#include <memory>
#include <optional>

namespace BunnyHop {

class BunnyHopGameManager;
class BunnyHopNewLevelDialog;
class JumpLevelSelectionView;
class JumpLevelSelectionViewModel;
class JumpLevelSummaryView;
class JumpLevelSummaryViewModel;

// The screens around the runs. The level selection stays at the bottom of the stack for good; over it come
// the stop button during a run and the summary after it.
class BunnyHopUIManager : public GameUIManager {
public:
    // Set by the scene
    Template<JumpLevelSelectionView> levelSelectionViewTemplate;
    Template<JumpLevelSummaryView> levelSummaryViewTemplate;
    Template<BunnyHopNewLevelDialog> newLevelDialogTemplate;
    Ref<BunnyHopGameManager> bunnyHopGameManager;
    Ref<AudioSource> music; // may be missing

    Ref<JumpLevelSelectionViewModel> jumpLevelSelectionViewModel;
    Event<> onStopButtonTap;

    void StartLevel(const LevelRef& level);
    void ShowLevelSelectionView();
    void GameStopped(bool stopDuringSetup);

    void OnTapGameControlViewStopButton() override { onStopButtonTap.Raise(); }
    Task<void> StartPostGameSummaryFlow() override;
    Task<void> OpenSessionVideoView(
        std::shared_ptr<ActivityBase> activity, std::shared_ptr<Session> session) override;
    void OnTapSessionVideoCloseButton(Ref<SessionVideoView> view) override;
    void OnTapConfirmDeleteVideo() override;
    void OnTapGameSummaryViewCloseButton() override { ShowLevelSelectionView(); }
    void OnTapGameSummaryViewReplayButton() override;

protected:
    void OnStart() override;
    void OnFrame() override {} // the back key is left to the screens

private:
    void SetupBindings();
    Task<void> HandleEndOfRun();
    Task<void> OpenJumpLevelSelectionView();
    Task<void> OpenNewLevelDialog();
    Task<void> OpenZedudeJumpLevelSummaryView(std::optional<JumpLevelRecord> earlierBest);
    void BindSummary(JumpLevelSummaryViewModel& summary);
    void StartNextLevel();
    Task<void> ResetBehindTheMap();
    void PlayMusic(const char* name);

    Ref<JumpLevelSelectionView> levelSelectionView_;
};

} // namespace BunnyHop
