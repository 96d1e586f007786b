#pragma once

#include "gameframework/ingame/CameraGameUIManager.h"

class ARGameCore;
class GameSetupViewContainer;
class GameSummaryView;
class GameSummaryViewModel;
class JambooPartyGameSummaryView;
class Session;
class SessionVideoView;

// The screens around a running game. It never leaves the game by itself, but tells whoever manages the scene
// that the players want to.
class GameUIManager : public CameraGameUIManager {
public:
    AsyncMessageBroker<std::shared_ptr<AudioClip>> playAudio;
    AsyncMessageBroker<std::shared_ptr<Session>>
        onHighScore; // the game that has just ended is the best so far
    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onRestartGame;
    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onRelaunchGame;

    // Set by the scene
    Ref<ARGameCore> arGameCore;
    Ref<GameSetupViewContainer> gameSetupViewContainer; // in place of the gameSetupView
    Template<GameSummaryView> gameSummaryViewPrefab;
    Template<GameControlView> gameControlViewPrefab;
    Template<SessionVideoView> sessionVideoViewPrefab;
    Template<JambooPartyGameSummaryView> customJambooPartySummaryPrefab; // in place of the usual summary
    bool relaunchAfterClose = false;                                     // rather than leave the game

    Task<void> OpenGameSetupView() override;
    Task<void> OpenGameControlView() override;
    Task<void> OpenGameSummaryView() override;
    Task<void> PerformOpenGameSummaryView(Ref<View> summary);
    virtual Task<void> StartPostGameSummaryFlow();
    virtual Task<void> OpenSessionVideoView(
        std::shared_ptr<ActivityBase> activity, std::shared_ptr<Session> session);
    virtual void OnTapSessionVideoCloseButton(Ref<SessionVideoView> view);
    virtual void OnTapConfirmDeleteVideo();
    virtual void OnTapGameSummaryViewCloseButton();
    virtual void OnTapGameSummaryViewReplayButton();

protected:
    void OnStart() override; // to be called by derived ones
    CameraGameCore& core() const override;
    void FinishSetup() override;

private:
    Task<void> DismissSummaryLater(CancellationToken summary);
    Task<void> FindSessionVideo(std::shared_ptr<GameSummaryViewModel> model);
    Task<void> FindSessionThumbnail(std::shared_ptr<GameSummaryViewModel> model);

    Lifetime summary_; // until the player has decided what comes next
};
