/*
 * Adds the highlights, the start of play and the reload of the scene to what the base manager
 * does. Taps arrive as events of view models and are answered by tasks that open or close views.
 * Play goes through PrepareAndOpen, which may put setup instructions in between, and StartGame,
 * which switches the game's object on. Exit and restart end in a fresh load of a scene, guarded by
 * the base's leaving flag so that one load wins. What the next scene must know waits in the
 * GameDataStore singleton, which is not part of the scene.
 */
#include "gameframework/managers/BaseClassicARGameManager.h"

#include "engine/core/World.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/Logger.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/views/history/SessionHistoryView.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "gameframework/views/history/SessionVideoViewModel.h"
#include "gameframework/views/landing/GameInstructionsView.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"

using HistoryModel = SessionHistoryViewModel;

BaseClassicARGameManager::BaseClassicARGameManager()
    : sessionHistoryViewPrefab(SessionHistoryView::StandardTemplate()),
      sessionVideoViewPrefab(SessionVideoView::StandardTemplate()) {
    // This member belongs to the base class, so it can't stand in the initializer list. The base
    // leaves it empty, and with an empty one OpenGameInstructionsView does nothing.
    gameInstructionsViewPrefab = GameInstructionsView::StandardTemplate();
}

void BaseClassicARGameManager::SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) {
    // The base binds close, help and mods. Without this call those buttons would do nothing.
    BaseGameManager::SetupBindingsForGameTileDetailsView(viewModel);
    viewModel.onTapHighlight.Subscribe(
        *this, WhileBusy::Drop, [this] { return OpenSessionHistoryView(gameTile()); });
}

// ---- Highlights --------------------------------------------------------------------------------------

Task<void> BaseClassicARGameManager::OpenSessionHistoryView(Ref<const GameTile> tile) {
    const Ref<SessionHistoryView> view = sessionHistoryViewPrefab.Instantiate(object());
    const auto model = std::make_shared<HistoryModel>(tile);
    view->SetModel(model);
    // The task is returned, not forgotten, so that the event knows how long it is busy and drops
    // further taps until then.
    model->onTapBack.Subscribe(*this, WhileBusy::Drop, [this, view] { return CloseView(view); });
    model->onTapTile.Subscribe(*this, WhileBusy::Drop,
        [this](const std::shared_ptr<ActivityBase>& game, const HistoryModel::SessionRef& session) {
            return OpenSessionVideoView(game, session);
        });
    model->onTapDateText.Subscribe(
        *this, [](const std::shared_ptr<ActivityBase>& game, const HistoryModel::SessionRef& session) {
            CopySessionInfo(*game, session->objectId, session->localId);
        });
    co_await OpenView(view);
}

Task<void> BaseClassicARGameManager::OpenSessionVideoView(
    std::shared_ptr<ActivityBase> game, HistoryModel::SessionRef session) {
    const Ref<SessionVideoView> view = sessionVideoViewPrefab.Instantiate(object());
    const auto model =
        std::make_shared<SessionVideoViewModel>(session->localId, game, session->isPersonalBest);
    view->SetModel(model);
    model->onTapClose.Subscribe(*this, WhileBusy::Drop, [this, view] { return CloseView(view); });
    // The model has begun to delete the video when this is called.
    model->onConfirmDeleteVideo.Subscribe(*this, WhileBusy::Drop, [this, session, model = model.get()] {
        // The lambda is stored in the model's own event, so it holds a bare pointer: a shared one
        // would keep the model alive through itself. The task is passed by value and no longer
        // needs the model.
        return HandleDeletedVideo(session, *model->videoDeleteTask);
    });
    co_await OpenView(view);
    Analytics::VisitGameVideo(*game, session->isPersonalBest, Analytics::VisitGameVideoFrom::History);
}

// Back to the highlights that are left. If there are none, to the landing view.
Task<void> BaseClassicARGameManager::HandleDeletedVideo(
    HistoryModel::SessionRef session, Task<void> deletion) {
    // Not awaited: the player gets back to the other views while the deletion still runs.
    if (gameTileDetailsViewModel)
        Forget(RefreshAfter(deletion));
    const Ref<SessionHistoryView> history = FindTopViewOfType<SessionHistoryView>();
    if (!history)
        co_return;
    history->model()->Remove(*session);
    // Asked after the removal, so it counts what is left. With two highlights, one remains and the
    // history is shown again; with one, the list is empty and the details view takes over, if it
    // was opened.
    if (!history->model()->highlightSessions.value().empty())
        co_await ReturnTo(history);
    else if (gameTileDetailsView)
        co_await ReturnTo(gameTileDetailsView);
}

Task<void> BaseClassicARGameManager::RefreshAfter(Task<void> deletion) {
    // The new data is fetched after the deletion has ended, or it could still contain the deleted
    // video.
    co_await Outcome(deletion);
    Forget(gameTileDetailsViewModel->FetchData());
}

// Views that were covered are to be used again, by keys too.
Task<void> BaseClassicARGameManager::ReturnTo(Ref<View> view) {
    // Switched on first, so that it is already there beneath the views that are animated away.
    view->object().SetActive(true);
    const Task<void> closing = CloseViewsAbove(view, Animated::Yes);
    // Published before the closing is awaited, so the view need not wait for the end of the
    // animation.
    view->onViewVisible.Publish();
    co_await closing;
}

// ---- The game ----------------------------------------------------------------------------------------

Task<void> BaseClassicARGameManager::PrepareAndOpen(std::shared_ptr<ActivityBase> game, OpenGame openGame) {
    if (!co_await IsReadyToPlay(game))
        co_return;
    const Ref<SetupInstructionView> instructions =
        ShowSetupInstructionViewIfNeeded(gameTile()->setupInstructionType);
    // Nothing to explain: the game opens within this task, and the views are left for openGame to
    // close.
    if (!instructions) {
        co_await openGame();
        co_return;
    }
    // The instructions stand in the scene, not on the stack of views, so closing all views leaves
    // them in place and uncovers them.
    co_await CloseAllViews(Animated::Yes);
    Forget(OpenWhenSkipped(instructions, openGame));
}

Task<void> BaseClassicARGameManager::OpenWhenSkipped(
    Ref<SetupInstructionView> instructions, OpenGame openGame) {
    // Waits for one click. Both parameters are values kept by the coroutine, so they outlast
    // PrepareAndOpen, which has ended by now.
    co_await instructions->skipButton->clicked.Next();
    co_await openGame();
    // Comes last, so the instructions stay until openGame has finished.
    instructions->object().Destroy();
}

Task<void> BaseClassicARGameManager::StartGame(Ref<SceneObject> mainGameObject, bool isRestart) {
    // Checked before the flag is set, so a failed call doesn't use up the one start.
    if (!mainGameObject)
        throw std::runtime_error(
            "mainGameObject is not set. Provide the mainGameObject or override this function.");
    // Set before the first co_await. A second call that comes while the views are still closing
    // finds it true and does nothing.
    if (std::exchange(isGameStarted_, true))
        co_return;
    co_await CloseAllViews(Animated::Yes);
    // The game's object is normally still switched off here, and a search of active objects alone
    // would miss the core.
    if (const auto core = mainGameObject->FindInChildren<ARGameCore>(Search::InactiveToo);
        core && isRestart) {
        // Must be set before the object is switched on below, so that the core finds it when it
        // starts.
        core->isRestart = true;
        Logger::Log("Set isRestart");
    }
    mainGameObject->SetActive(true);
}

void BaseClassicARGameManager::SetupBindingsForGameUIManager(GameUIManager& gameUIManager) {
    // The details model is missing if the game began without the landing view, as after a restart.
    gameUIManager.onHighScore.Subscribe(*this, [this](const std::shared_ptr<Session>& session) {
        if (gameTileDetailsViewModel)
            gameTileDetailsViewModel->onHighScore.Publish(session);
    });
    gameUIManager.onExitGame.Subscribe(*this, [this] { Forget(ReloadScene()); });
    gameUIManager.onRestartGame.Subscribe(
        *this, [this](const std::shared_ptr<ActivityBase>&) { Forget(RestartGame()); });
}

// ---- The scene anew ----------------------------------------------------------------------------------

static Task<void> ReloadDownloadedScene(std::string name) {
    // A free function with its own copy of the name: it needs nothing of the manager, which goes
    // away with its scene.
    AddressableSceneLoader& loader = AddressableSceneLoader::shared();
    try {
        co_await loader.UnloadSceneAsync(name);
    } catch (const std::exception& error) {
        // A failed unload is just logged, and the load is tried all the same.
        Logger::LogError(error.what());
    }
    try {
        co_await loader.LoadSceneAsync(name, LoadMode::Single);
        co_return;
    } catch (const std::exception& error) {
        // C++ allows no co_await in a catch block, so a failure falls through to the load of the
        // home screen below.
        Logger::LogError(error.what());
    }
    // Nothing is left here to go on with.
    co_await World::Current().scenes.Load(BaseGameManager::homeUISceneName, LoadMode::Single);
}

Task<void> BaseClassicARGameManager::ReloadScene() {
    if (!BeginLeaving())
        co_return;
    // A scene without a tile, or whose tile isn't addressable, is loaded again by the name of the
    // active scene.
    if (gameTilePrefab && gameTile()->isAddressable())
        co_await ReloadDownloadedScene(gameTile()->gameSceneName);
    else
        co_await World::Current().scenes.Load(ActiveScene().name, LoadMode::Single);
}

Task<void> BaseClassicARGameManager::ReloadSceneWith(RestartData data) {
    // If the scene is already being left, ReloadScene will do nothing, and the data would reach a
    // scene it isn't meant for. It only asks IsLeaving: a call of BeginLeaving here would use up
    // the one permission, and ReloadScene would then return without loading.
    if (!IsLeaving())
        for (auto& [key, value] : data)
            GameDataStore::instance().gameRestartData[key] = std::move(value);
    return ReloadScene();
}

BaseClassicARGameManager::RestartData BaseClassicARGameManager::TakeRestartData() {
    // Empties the store in the same step, so a second call gets an empty map and a later scene
    // isn't taken for a restart.
    return std::exchange(GameDataStore::instance().gameRestartData, {});
}
