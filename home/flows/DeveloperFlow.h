#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "gameframework/views/history/SessionHistoryViewModel.h"
#include "home/flows/HomeFlow.h"

class AlertDialogView;
class DevScene;
class GameIdMapper;
class SceneObject;
class SessionVideoViewModel;

// The way into the developer scene and back, outside production.
class DeveloperFlow : public HomeFlow {
public:
    using HomeFlow::HomeFlow;

    void HandleToggle(); // in every frame: D, or a tap with two fingers

    Task<void> OpenDevScene();
    Task<void> CloseDevScene();

    Task<void> OpenDevViewSessionAlert();
    Task<void> OpenSessionVideoView(
        std::shared_ptr<ActivityBase> game, SessionHistoryViewModel::SessionRef session);

private:
    void HideHomeScene();
    void ShowHomeScene();
    void Connect(DevScene& devScene);

    Task<void> LeaveForViewSessionAlert();
    Task<void> LeaveForSurvey();
    Task<void> LeaveForGame(std::shared_ptr<ActivityBase> game);

    std::shared_ptr<ActivityBase> FindGame(std::string_view gameId);
    const GameIdMapper& EnsureGameIdMapper();
    Task<void> ViewSession(Ref<AlertDialogView> dialog);
    Task<void> RefreshDetailsAfter(Task<void> deletion);
    Task<void> RemoveFromHistory(SessionHistoryViewModel::SessionRef session);

    std::vector<Ref<SceneObject>> hiddenScreens_;
    Ref<GameIdMapper> gameIdMapper_; // made when the first session is looked up
};
