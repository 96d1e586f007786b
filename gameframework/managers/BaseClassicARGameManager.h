#pragma once

#include "gameframework/managers/BaseGameManager.h"
#include "gameframework/views/history/SessionHistoryViewModel.h"

#include <any>
#include <functional>
#include <map>

class GameUIManager;
class SessionHistoryView;
class SessionVideoView;

// For scenes that hold the game itself, below an object that is switched on when play begins. To leave a
// session or to play again, the scene is loaded anew.
class BaseClassicARGameManager : public BaseGameManager {
public:
    BaseClassicARGameManager();

    // The usual ones, if the scene says no others
    Template<SessionHistoryView> sessionHistoryViewPrefab;
    Template<SessionVideoView> sessionVideoViewPrefab;

    Task<void> OpenSessionHistoryView(Ref<const GameTile> tile);
    Task<void> OpenSessionVideoView(
        std::shared_ptr<ActivityBase> game, SessionHistoryViewModel::SessionRef session);

protected:
    void SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) override;
    virtual void SetupBindingsForGameUIManager(GameUIManager& gameUIManager);

    virtual Task<void> ReloadScene();
    virtual Task<void> RestartGame() = 0; // loads the scene anew, which then begins with the game

    // What a scene leaves to the next one when its game is played again; empty otherwise. Whoever takes it is
    // the last to see it.
    using RestartData = std::map<std::string, std::any>;
    static constexpr const char* isGameRestart = "isGameRestart";
    Task<void> ReloadSceneWith(RestartData data);
    static RestartData TakeRestartData();

    // The way from a play button to the game: whether it can be played now, where to stand, and off it goes.
    // While the player reads where to stand, the task has ended.
    using OpenGame = std::function<Task<void>()>;
    Task<void> PrepareAndOpen(std::shared_ptr<ActivityBase> game, OpenGame openGame);

    // Closes all views and switches the object on that has the game. Only once: the next game is played in a
    // new scene.
    Task<void> StartGame(Ref<SceneObject> mainGameObject, bool isRestart);

private:
    Task<void> OpenWhenSkipped(Ref<SetupInstructionView> instructions, OpenGame openGame);
    Task<void> HandleDeletedVideo(SessionHistoryViewModel::SessionRef session, Task<void> deletion);
    Task<void> RefreshAfter(Task<void> deletion);
    Task<void> ReturnTo(Ref<View> view);

    bool isGameStarted_ = false;
};
