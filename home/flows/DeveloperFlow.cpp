/*
 * Switches between the home scene and the developer scene, and leads from there to the video of a
 * session, the survey or a game. The manager's openedDevScene decides which way the toggle goes
 * and tells a load in progress that it is no longer wanted. Opening adds the developer scene to
 * the home scene, hides the home canvases and subscribes to the buttons. Each button closes the
 * developer scene first, which brings the canvases back, and only then starts what it stands for.
 * A session is looked up by its local id, matched with a known game and shown in a video view,
 * whose deletion also updates the views below.
 */
#include "home/flows/DeveloperFlow.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetGameSessionByLocalId.h"
#include "engine/core/World.h"
#include "engine/input/Gestures.h"
#include "engine/input/Keys.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/TextField.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameIdMapper.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "gameframework/views/history/SessionHistoryView.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "gameframework/views/history/SessionVideoViewModel.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "home/DevScene.h"
#include "home/HomeUISceneManager.h"

using SessionRef = SessionHistoryViewModel::SessionRef;

void DeveloperFlow::HandleToggle() {
    if (Utils::isProduction() || !(WentDown(Key::D) || WasTappedWithFingers(2)))
        return;
    // The flag is already set while the scene loads, so a second press during loading closes
    // instead of loading twice.
    Forget(manager.openedDevScene ? CloseDevScene() : OpenDevScene());
}

// ---- The developer scene -----------------------------------------------------------------------------

Task<void> DeveloperFlow::OpenDevScene() {
    if (manager.openedDevScene)
        co_return;
    // Set before the first wait: a second call returns above, and CloseDevScene has something to
    // take back while the load is still going on.
    manager.openedDevScene = true;
    Ref<SceneObject> scene;
    try {
        scene =
            co_await AddressableSceneLoader::shared().LoadSceneAsync(DevScene::sceneName, LoadMode::Additive);
    } catch (...) {
        // If the flag stayed set after a failed load, the next toggle would try to unload a scene
        // that never came.
        manager.openedDevScene = false;
        throw;
    }
    if (!manager.openedDevScene || !scene || scene->IsMarkedAsDestroyed()) // closed while it was loading
        co_return;
    // Only now, with the scene loaded, do the home screens go. A failed or abandoned load leaves
    // them as they were.
    HideHomeScene();
    Log(LogLevel::Line, "Setting active dev scene: " + scene->name);
    World::Current().scenes.SetActiveScene(*scene);
    Connect(*scene->FindInChildren<DevScene>());
}

Task<void> DeveloperFlow::CloseDevScene() {
    if (!manager.openedDevScene)
        co_return;
    // Cleared before the wait, so that OpenDevScene, if it is still loading, stops before it hides
    // or connects anything.
    manager.openedDevScene = false;
    co_await AddressableSceneLoader::shared().UnloadSceneAsync(DevScene::sceneName);
    // The parent of the manager's object is the home scene, the same object whose canvases
    // HideHomeScene turned off.
    World::Current().scenes.SetActiveScene(*manager.object().parent());
    ShowHomeScene();
}

// Without its screens, the home scene draws nothing and takes no input.
void DeveloperFlow::HideHomeScene() {
    // Remembers what it turns off, so that ShowHomeScene can turn on these same objects without
    // searching again.
    for (const Ref<Canvas>& screen : manager.object().parent()->FindAllInChildren<Canvas>()) {
        screen->object().SetActive(false);
        hiddenScreens_.emplace_back(screen->object());
    }
}

void DeveloperFlow::ShowHomeScene() {
    // A screen may have been destroyed in the meantime; its reference is then empty and is passed
    // over. If the developer scene was closed while loading, the list is empty and nothing
    // happens.
    for (const Ref<SceneObject>& screen : hiddenScreens_)
        if (screen)
            screen->SetActive(true);
    hiddenScreens_.clear();
}

// The subscriptions belong to the developer scene and end with it, so each opening has to connect
// anew. The game is captured by value: the coroutine that uses it goes on after the scene has been
// unloaded.
void DeveloperFlow::Connect(DevScene& devScene) {
    devScene.gameTiles = manager.gameTiles;
    devScene.onViewSessionPressed.Subscribe(
        devScene, WhileBusy::Drop, [this] { return LeaveForViewSessionAlert(); });
    devScene.onTriggerVqmSurvey.Subscribe(devScene, WhileBusy::Drop, [this] { return LeaveForSurvey(); });
    devScene.onZedudeJumpTestbedPressed.Subscribe(
        devScene, WhileBusy::Drop, [this, game = devScene.zedudeJumpTestbed] { return LeaveForGame(game); });
}

Task<void> DeveloperFlow::LeaveForViewSessionAlert() {
    // The dialog has to wait for this, since the home canvases are hidden until CloseDevScene has
    // finished.
    co_await CloseDevScene();
    co_await OpenDevViewSessionAlert();
}

Task<void> DeveloperFlow::LeaveForSurvey() {
    co_await CloseDevScene();
    manager.PresentVqmSurvey();
}

Task<void> DeveloperFlow::LeaveForGame(std::shared_ptr<ActivityBase> game) {
    co_await CloseDevScene();
    // With an empty tile, the name of the scene and the id come from the game, and the scene is
    // loaded as one that isn't addressable.
    co_await manager.OpenStandaloneGamePlayScene({}, game);
}

// ---- The video of any session ------------------------------------------------------------------------

Task<void> DeveloperFlow::OpenDevViewSessionAlert() {
    const auto model =
        std::make_shared<AlertDialogViewModel>(AlertDialogViewModel::Options {.title = "[DEV]View Session",
            .content = "Please enter session's localId",
            .inputFieldText = "",
            .inputFieldPlaceholderText = "Session's localId",
            .leftButtonText = "Cancel",
            .rightButtonText = "View"});
    const Ref<AlertDialogView> dialog = co_await manager.OpenAlertDialog(model);
    // Subscribed only after the dialog is open, because both answers need it: one closes it, the
    // other also reads its input field.
    model->onTapLeftButton.Subscribe(*this, WhileBusy::Drop, [dialog] { return dialog->Close(); });
    model->onTapRightButton.Subscribe(*this, WhileBusy::Drop, [this, dialog] { return ViewSession(dialog); });
}

// None for a game that only a later version has.
std::shared_ptr<ActivityBase> DeveloperFlow::FindGame(std::string_view gameId) {
    // The mapper throws for an unknown id. Here that becomes null, on which ViewSession ends
    // quietly; other exceptions pass through.
    try {
        return EnsureGameIdMapper().GetActivityBaseByGameId(gameId);
    } catch (const std::out_of_range&) {
        return nullptr;
    }
}

// Builds the mapper on first use and keeps it, so games that are added to the tiles later aren't
// found. The list is edited in place through a reference: games without a tile first, then those
// of each tile, then without the empty entries. For example, {a, null} and a tile with {b} give
// {a, b}.
const GameIdMapper& DeveloperFlow::EnsureGameIdMapper() {
    if (gameIdMapper_)
        return *gameIdMapper_;
    gameIdMapper_ = manager.object().Add<GameIdMapper>();
    std::vector<std::shared_ptr<ActivityBase>>& games = gameIdMapper_->activities;
    // This assignment replaces the whole list, so it has to come before the games of the tiles are
    // appended.
    if (manager.gamesWithoutTile)
        games = manager.gamesWithoutTile();
    for (Template<GameTile>& tile : manager.gameTiles)
        games.insert(games.end(), tile.prototype().games.begin(), tile.prototype().games.end());
    std::erase(games, nullptr);
    return *gameIdMapper_;
}

Task<void> DeveloperFlow::ViewSession(Ref<AlertDialogView> dialog) {
    // Read before closing, while the dialog and its input field are certain to be there.
    const std::string localId = dialog->inputField->text();
    co_await dialog->Close();
    if (localId.empty())
        co_return;
    const auto answer = co_await First(ParseGraphQLManager::instance().GetGameSessionByLocalId(localId));
    // Errors of the backend are thrown to the caller. An id that matches nothing is no error: the
    // list is then empty, and no view opens.
    answer.ThrowIfErrors();
    if (!answer.data || answer.data->gameSessions.nodes().empty())
        co_return;
    const IGameSessionTileInfo info = answer.data->gameSessions.nodes().front();
    const std::shared_ptr<ActivityBase> game = FindGame(info.gameId);
    if (!game)
        co_return;
    co_await OpenSessionVideoView(
        game, std::make_shared<SessionHistoryViewModel::Session>(game, info, false));
}

Task<void> DeveloperFlow::OpenSessionVideoView(std::shared_ptr<ActivityBase> game, SessionRef session) {
    const Ref<SessionVideoView> view = manager.GetTemplate<SessionVideoView>().Instantiate(manager.object());
    const auto model =
        std::make_shared<SessionVideoViewModel>(session->localId, game, session->isPersonalBest);
    view->SetModel(model);
    model->onTapClose.Subscribe(*this, WhileBusy::Drop, [this, view] { return manager.CloseView(view); });
    // The delete task is dereferenced, so it must exist when this event comes. Both reactions run
    // side by side: the history changes at once, while the details wait for the deletion.
    model->onConfirmDeleteVideo.Subscribe(*this, [this, view, session] {
        Forget(RefreshDetailsAfter(*view->model()->videoDeleteTask));
        Forget(RemoveFromHistory(session));
    });
    co_await manager.OpenView(view);
    // Reached only when the view has opened without an error, so a failed opening isn't counted as
    // a visit.
    Analytics::VisitGameVideo(*game, session->isPersonalBest, Analytics::VisitGameVideoFrom::History);
}

Task<void> DeveloperFlow::RefreshDetailsAfter(Task<void> deletion) {
    // Looked up before the wait, because RemoveFromHistory may change the stack of views
    // meanwhile. If the details are destroyed by then, the reference is empty and nothing is
    // fetched. If the deletion fails, the wait throws and there is no refresh either.
    const Ref<GameTileDetailsView> details = manager.FindTopViewOfType<GameTileDetailsView>();
    co_await deletion;
    if (details)
        co_await details->model()->FetchData();
}

// Takes the session out of the open history and closes what lies above. If that was the last
// highlight and there is a details view, the history goes too and the player is back at the
// details; with one highlight left, or without details, the history stays on top.
Task<void> DeveloperFlow::RemoveFromHistory(SessionRef session) {
    const Ref<SessionHistoryView> history = manager.FindTopViewOfType<SessionHistoryView>();
    if (!history)
        co_return;
    history->model()->Remove(*session);
    const bool isEmpty = history->model()->highlightSessions.value().empty();
    const Ref<View> details = manager.FindTopViewOfType<GameTileDetailsView>();
    co_await manager.CloseViewsAbove(isEmpty && details ? details : Ref<View>(history), Animated::Yes);
}
