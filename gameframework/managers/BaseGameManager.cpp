/*
 * Opens the landing view of a game, decides whether play may begin and leads back to the home
 * screen. Opening follows one pattern: instantiate the view, give it its model, bind the model's
 * events, then await OpenView. Derived managers add their own bindings through the virtual setup
 * methods and ask IsReadyToPlay before they start. Leaving rests on one shared flag, which the
 * first caller sets and later callers find taken.
 */
#include "gameframework/managers/BaseGameManager.h"

#include "engine/core/World.h"
#include "foundation/Logger.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/platform/PermissionsManager.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/managers/LoadHome.h"
#include "gameframework/rewards/ModTemplates.h"
#include "gameframework/views/landing/GameInstructionsView.h"
#include "gameframework/views/landing/GameInstructionsViewModel.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "progression/ProgressManager.h"

BaseGameManager::BaseGameManager() : gameTileDetailsViewPrefab(GameTileDetailsView::StandardTemplate()) {
    gameLandingViewPrefab = GameLandingTemplate();
    modSelectionViewPrefab = ModSelectionTemplate();
    modDetailsViewPrefab = ModDetailsTemplate();
}

Task<void> BaseGameManager::OpenGameTileDetailsView() {
    // On this path the details view and its model stay null, so code that uses them must check
    // first.
    if (Utils::isModEnabled() && useGameLandingView) {
        co_await OpenGameLandingView();
        co_return;
    }
    // A template of the tile itself goes before the scene's. It is one of a general View, so the
    // details view has to be looked up on the new object.
    if (const Template<View>& ofTile = gameTile()->detailsViewTemplate)
        gameTileDetailsView = ofTile.Instantiate(object()).object().Find<GameTileDetailsView>();
    else
        gameTileDetailsView = gameTileDetailsViewPrefab.Instantiate(object());
    gameTileDetailsViewModel = std::make_shared<GameTileDetailsViewModel>(gameTile());
    gameTileDetailsView->SetModel(gameTileDetailsViewModel);
    // Bound before the view opens, so that no tap finds its event without a subscriber. The call
    // is virtual and reaches the derived manager.
    SetupBindingsForGameTileDetailsView(*gameTileDetailsViewModel);
    Analytics::VisitGamesHomePage();
    co_await OpenView(gameTileDetailsView);
    ShowCoins(gameTileDetailsView->object());
}

// Pure virtual in the header and yet defined here: a derived class must override it and can call
// this body for the shared buttons.
void BaseGameManager::SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) {
    viewModel.onTapClose.Subscribe(*this, WhileBusy::Drop, [this] { return LoadHomeUIScene(gameTile()); });
    viewModel.onTapHelp.Subscribe(
        *this, WhileBusy::Drop, [this] { return OpenGameInstructionsView(gameTile()->primaryGame()); });
    viewModel.onTapModSelection.Subscribe(
        *this, WhileBusy::Drop, [this] { return OpenModSelectionView(gameTile()); });
}

Task<void> BaseGameManager::OpenGameInstructionsView(std::shared_ptr<ActivityBase> game) {
    if (!gameInstructionsViewPrefab)
        co_return;
    GameInstructionsView& view = gameInstructionsViewPrefab.Instantiate(object());
    view.SetModel(std::make_shared<GameInstructionsViewModel>(game));
    SetupBindingsForGameInstructionView(game, *view.model(), view);
    co_await OpenView(view);
}

void BaseGameManager::SetupBindingsForGameInstructionView(
    const std::shared_ptr<ActivityBase>&, GameInstructionsViewModel& viewModel, GameInstructionsView& view) {
    // The tap comes long after this function has returned, so the lambda keeps a Ref of its own.
    viewModel.onTapClose.Subscribe(
        *this, WhileBusy::Drop, [this, closed = Ref<View>(view)] { return CloseView(closed); });
}

// ---- To the game -------------------------------------------------------------------------------------

Task<bool> BaseGameManager::IsReadyToPlay(std::shared_ptr<ActivityBase> game) {
    // The checks run from cheap to intrusive, and the first that fails ends them. These two are
    // answered at once, without a prompt.
    if (game->isDisabled || IsLeaving())
        co_return false;
    if (co_await ShowOfflineWarningPromptIfNeeded(game->requireOnline))
        co_return false;
    if (co_await ShowDeviceIncompatiblePromptIfNeeded(game->id))
        co_return false;
    // Asked last, so the player isn't bothered about the camera for a game that couldn't be played
    // anyway.
    if (co_await PermissionsManager::instance().RequestCameraPermissionIfNeeded())
        co_return true;
    co_await OpenCameraPermissionsAlert();
    co_return false;
}

Ref<SetupInstructionView> BaseGameManager::ShowSetupInstructionViewIfNeeded(SetupInstructionType type) {
    if (type == SetupInstructionType::NotApplicable || !setupInstructionViewPrefab
        || !SetupInstructionView::ShouldShowSetupInstructionView(type))
        return {};
    Template<SetupInstructionView> instructions = setupInstructionViewPrefab;
    // Set before the view is instantiated, so that it has its type from the beginning.
    instructions.Change([type](SetupInstructionView& view) { view.instructionType = type; });
    SetupInstructionView& view = instructions.Instantiate();
    // Without a skip button the caller would wait for a click that can't come. An empty result
    // makes it open the game directly.
    return view.skipButton ? Ref<SetupInstructionView>(view) : Ref<SetupInstructionView>();
}

// ---- Away from here ----------------------------------------------------------------------------------

bool BaseGameManager::BeginLeaving() { return !std::exchange(isLeaving_, true); }

Task<void> LoadHome(std::string unloadedScene) {
    try {
        if (!unloadedScene.empty())
            co_await AddressableSceneLoader::shared().UnloadSceneAsync(unloadedScene);
    } catch (const std::exception& error) {
        // The failure is logged and the home screen is loaded regardless, so the player isn't
        // stuck in this scene.
        Logger::LogError(error.what());
    }
    Forget(World::Current().scenes.Load(BaseGameManager::homeUISceneName, LoadMode::Single));
}

Task<void> BaseGameManager::LoadHomeUIScene(Ref<const GameTile> tile) {
    // Two taps on close, or a close during a reload, lead to one load: the later one gets false
    // and ends here. The scene is named only if the tile is addressable, as LoadHome has to unload
    // just such a scene.
    if (BeginLeaving())
        co_await LoadHome(tile->isAddressable() ? tile->gameSceneName : "");
}
