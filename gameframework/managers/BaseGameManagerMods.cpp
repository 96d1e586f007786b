/*
 * Shows a game's mods, on a landing view or in a list with details, and switches them on and off.
 * The views share one catalogue and its mods through shared pointers, so a toggle changes the
 * objects themselves. The landing view and the list then set the catalogue on their model again to
 * show the change. Changes made in the list are handed to the ModManager when it is closed, not at
 * each tap.
 */
#include "gameframework/managers/BaseGameManager.h"

#include "engine/core/Log.h"
#include "foundation/Logger.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/views/landing/mods/ModDetailsView.h"
#include "gameframework/views/landing/mods/ModSelectionView.h"
#include "progression/GameLandingView.h"
#include "progression/mods/ModManager.h"

// What a game's manager does with mods.

using ModCatalogRef = std::shared_ptr<ModCatalog>;
using ModRef = std::shared_ptr<Mod>;

// Null if there is no ModManager. The caller then opens no list.
static ModCatalogRef CatalogOf(const GameTile& tile) {
    const Ref<ModManager>& manager = ModManager::Instance();
    return manager ? manager->GetModCatalog(tile.primaryGame()->id) : nullptr;
}

// The mod's own state decides the direction, so one method serves the buttons for both. It saves
// nothing itself.
void BaseGameManager::ToggleMod(ModCatalog& modCatalog, Mod& mod) {
    if (mod.isActive())
        mod.DeactivateMod();
    else
        mod.ActivateMod(&modCatalog, false);
}

// ---- The landing view that shows them ------------------------------------------------------------------

Task<void> BaseGameManager::OpenGameLandingView() {
    gameLandingView = gameLandingViewPrefab.Instantiate(object());
    gameLandingViewModel = std::make_shared<GameLandingViewModel>(gameTile());
    gameLandingView->SetModel(gameLandingViewModel);
    SetupBindingsForGameLandingView(*gameLandingViewModel);
    Analytics::VisitGamesHomePage();
    co_await OpenView(gameLandingView);
}

void BaseGameManager::SetupBindingsForGameLandingView(GameLandingViewModel& viewModel) {
    viewModel.onTapClose.Subscribe(*this, WhileBusy::Drop, [this] { return LoadHomeUIScene(gameTile()); });
    // The model is captured by reference because the lambda is stored in its own event; a shared
    // pointer would keep it alive for good. The manager's gameLandingViewModel holds it meanwhile.
    viewModel.onTapMod.Subscribe(*this, [this, &viewModel](const ModCatalogRef& catalog, const ModRef& mod) {
        ToggleMod(*catalog, *mod);
        // The pointer is the same, but the mod behind it has changed. Setting it again tells the
        // view to show the new state.
        viewModel.modCatalog.Set(catalog);
    });
    viewModel.onTapInfo.Subscribe(*this, [](const ModCatalogRef&, const ModRef& mod) {
        Logger::Log("Tap info icon on " + mod->DisplayName());
    });
}

// ---- Their list, and one of them -----------------------------------------------------------------------

Task<void> BaseGameManager::OpenModSelectionView(Ref<const GameTile> tile) {
    // A missing template is a mistake in the scene's setup and throws. A game without a catalogue
    // is an ordinary case and simply opens nothing.
    if (!modSelectionViewPrefab)
        throw std::invalid_argument("modSelectionView");
    const ModCatalogRef catalog = CatalogOf(*tile);
    if (!catalog)
        co_return;
    ModSelectionView& view = modSelectionViewPrefab.Instantiate(object());
    // The model comes with the instantiated view, so the bindings can't be made any earlier. They
    // must be there before the view opens.
    SetupBindingsForModSelectionView(catalog, view);
    co_await OpenView(view);
}

void BaseGameManager::SetupBindingsForModSelectionView(
    const ModCatalogRef& modCatalog, ModSelectionView& view) {
    ModSelectionViewModel& model = *view.model;
    model.modCatalogStream.Set(modCatalog);
    // Close goes through the save, unlike in the details view, which closes directly.
    model.onTapClose.Subscribe(
        *this, WhileBusy::Drop, [this, closed = Ref(view)] { return SaveAndCloseView(closed); });
    const auto toggle = [this, &model](const ModCatalogRef& catalog, const ModRef& mod) {
        ToggleMod(*catalog, *mod);
        // Refreshes the list after the change in place, as on the landing view.
        model.modCatalogStream.Set(catalog);
    };
    model.onTapUseMod.Subscribe(*this, toggle);
    model.onTapRemoveMod.Subscribe(*this, toggle);
    // Opening the details takes time, so taps are dropped meanwhile. The toggles above finish at
    // once and need no such guard.
    model.onTapInfo.Subscribe(*this, WhileBusy::Drop,
        [this](const ModCatalogRef& catalog, const ModRef& mod) { return OpenModDetailsView(catalog, mod); });
}

// The catalogue to save is read from the view's model, so this must happen before the view is
// closed.
Task<void> BaseGameManager::SaveAndCloseView(Ref<ModSelectionView> view) {
    // On a full disk, too, the players must get out.
    RunGuarded([&] { ModManager::Instance()->UpdateModCatalog(*view->model->modCatalogStream.value()); });
    co_await CloseView(view);
}

Task<void> BaseGameManager::OpenModDetailsView(ModCatalogRef modCatalog, ModRef mod) {
    if (!modDetailsViewPrefab)
        throw std::invalid_argument("modDetailsViewPrefab");
    ModDetailsView& view = modDetailsViewPrefab.Instantiate(object());
    // Gets the same catalogue and mod as the list, not copies of them.
    const auto model = std::make_shared<ModDetailsViewModel>(modCatalog, mod);
    view.SetModel(model);
    SetupBindingsForModDetailsView(*model, view);
    co_await OpenView(view);
}

void BaseGameManager::SetupBindingsForModDetailsView(ModDetailsViewModel& viewModel, ModDetailsView& view) {
    viewModel.onTapClose.Subscribe(
        *this, WhileBusy::Drop, [this, closed = Ref<View>(view)] { return CloseView(closed); });
    // Acts on the mod that the list holds too, so this change is part of what is saved when the
    // list is closed.
    viewModel.onTapUseMod.Subscribe(
        *this, [this](const ModCatalogRef& catalog, const ModRef& mod) { ToggleMod(*catalog, *mod); });
}
