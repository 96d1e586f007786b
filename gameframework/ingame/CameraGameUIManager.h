#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Template.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/ingame/CameraGameCore.h"
#include "gameframework/ingame/setup/GameSetupViewModel.h"

class AlertDialogView;
class AlertDialogViewModel;
class GameControlView;
class GameSetupView;

// What the screens around all camera games do alike: they follow the state of the game's core. Players are
// set up, then they play with a stop button at hand, which may ask first, and then they see what they have
// reached.
class CameraGameUIManager : public ViewManager {
public:
    using GameState = CameraGameCore::GameState;

    enum class StopGameAlert { JambooParty, None };

    AsyncMessageBroker<> onExitGame;

    // Set by the scene
    Ref<GameSetupView> gameSetupView; // while its object is inactive, the game begins without a set-up
    Ref<CvDetectionManager> cvDetectionManager;
    GameSetupViewModel::Config setupConfig;
    bool autoDismissSummary = false;
    int summaryScreenDuration = 3; // seconds until then
    StopGameAlert stopGameAlert = StopGameAlert::None;

    virtual Task<void> OpenGameSetupView() = 0;
    virtual Task<void> OpenGameControlView() = 0;
    virtual Task<void> OpenGameSummaryView() = 0;
    Task<void> OpenStopGameAlertView();
    virtual void OnTapGameControlViewStopButton();
    virtual void NavigateBackToHomeUIScene() { onExitGame.Publish(); }

protected:
    static constexpr int liftedOrder = 10; // above the canvases of the game

    virtual CameraGameCore& core() const = 0;

    void OpenScreensBy(const ReactiveProperty<GameState>& state);

    std::shared_ptr<GameSetupViewModel> BeginSetup(); // for the set-up view, which its caller opens
    virtual void FinishSetup();                       // play begins
    const std::shared_ptr<GameSetupViewModel>& setupModel() const { return setupModel_; }

    Task<void> OpenStopButton(Template<GameControlView> controls);

    // The left button of the question goes on with the game, the right one stops it.
    Task<void> AskBeforeStopping(std::shared_ptr<AlertDialogViewModel> question);
    virtual Task<void> StopGameAfter(Ref<AlertDialogView> dialog);
    void StopGame();

private:
    std::shared_ptr<GameSetupViewModel> setupModel_;
};
