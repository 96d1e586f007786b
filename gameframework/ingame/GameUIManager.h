#pragma once

#include "foundation/ui/ViewManager.h"
#include "gameframework/ingame/setup/GameSetupViewModel.h"

class AlertDialogViewModel;
class ARGameCore;
class GameControlView;
class GameSetupView;
class GameSetupViewContainer;
class GameSummaryView;
class GameSummaryViewModel;
class JambooPartyGameSummaryView;
class Session;
class SessionVideoView;

// The screens around a running game. It follows the state of the game's core: players are set up, then they
// play with a stop button at hand, then they see what they have reached.
//
// It never leaves the game by itself, but tells whoever manages the scene that the players want to.
class GameUIManager : public ViewManager {
public:
    enum class StopGameAlert { JambooParty, None };

    AsyncMessageBroker<std::shared_ptr<AudioClip>> playAudio;
    AsyncMessageBroker<std::shared_ptr<Session>>
        onHighScore; // the game that has just ended is the best so far
    AsyncMessageBroker<> onExitGame;
    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onRestartGame;
    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onRelaunchGame;

    // Set by the scene
    Ref<ARGameCore> arGameCore;
    Ref<GameSetupView> gameSetupView; // one of these two. If its object is inactive, the game
    Ref<GameSetupViewContainer> gameSetupViewContainer; // begins without any set-up.
    Template<GameSummaryView> gameSummaryViewPrefab;
    Template<GameControlView> gameControlViewPrefab;
    Template<SessionVideoView> sessionVideoViewPrefab;
    Ref<CvDetectionManager> cvDetectionManager;
    Template<JambooPartyGameSummaryView> customJambooPartySummaryPrefab; // in place of the usual summary
    bool relaunchAfterClose = false;                                     // rather than leave the game
    bool autoDismissSummary = false;
    int summaryScreenDuration = 3; // seconds until then
    StopGameAlert stopGameAlert = StopGameAlert::None;
    GameSetupViewModel::Config setupConfig;

    Task<void> OpenGameSetupView();
    Task<void> OpenGameControlView();
    Task<void> OpenStopGameAlertView();
    Task<void> OpenGameSummaryView();
    Task<void> PerformOpenGameSummaryView(Ref<View> summary);
    void NavigateBackToHomeUIScene();

    virtual void OnTapGameControlViewStopButton();
    virtual Task<void> StartPostGameSummaryFlow();
    virtual Task<void> OpenSessionVideoView(
        std::shared_ptr<ActivityBase> activity, std::shared_ptr<Session> session);
    virtual void OnTapSessionVideoCloseButton(Ref<SessionVideoView> view);
    virtual void OnTapConfirmDeleteVideo();
    virtual void OnTapGameSummaryViewCloseButton();
    virtual void OnTapGameSummaryViewReplayButton();

protected:
    void OnStart() override; // to be called by derived ones

    // The left button of the question goes on with the game, the right one stops it.
    Task<void> AskBeforeStopping(std::shared_ptr<AlertDialogViewModel> question);

private:
    void SetupBindings();
    void BindSetup(GameSetupViewModel& model);
    void StopGame();
    Task<void> StopGameAfter(Ref<AlertDialogView> dialog);
    Task<void> DismissSummaryLater(CancellationToken summary);
    Task<void> FindSessionVideo(std::shared_ptr<GameSummaryViewModel> model);
    Task<void> FindSessionThumbnail(std::shared_ptr<GameSummaryViewModel> model);

    std::shared_ptr<GameSetupViewModel> setupModel_;
    Lifetime summary_; // until the player has decided what comes next
};
