/*
 * Opens the home screen and answers what its tiles ask for: entering a game, a warning about too
 * little space, and deleting a downloaded game. The model's messages arrive here and become calls
 * on the manager, which opens views and dialogs. The manager also keeps the last tapped tile,
 * which decides later whether a finished download may still open its game.
 */
#include "home/flows/TileFlow.h"

#include "foundation/Logger.h"
#include "foundation/analytics/ContentEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/platform/SettingsUtils.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "home/EngagementTracking.h"
#include "home/HomeUISceneManager.h"
#include "home/HomeView.h"
#include "home/HomeViewModel.h"
#include "progression/ProgressManager.h"

static constexpr int tileSpacing = 12;

Task<void> TileFlow::OpenActivityHomeView(Animated animated) {
    manager.homeView = manager.GetTemplate<HomeView>().Instantiate(manager.object());
    const auto model = std::make_shared<HomeViewModel>(tileSpacing);
    manager.homeView->SetModel(model);
    manager.homeView->RestorePlace();

    model->onTapSettings.Subscribe(*this, WhileBusy::Drop, [this] { return manager.OpenSettingsView(); });
    // Runs at once and starts no task, so it needs no rule for being busy. What it stores is read
    // by EnterIfWanted.
    model->onTapActivityTile.Subscribe(
        *this, [this](const Ref<GameTile>& tile) { manager.lastTapGameTile.Set(tile); });
    model->shouldEnterActivityDetail.Subscribe(
        *this, WhileBusy::Drop, [this](const Ref<GameTile>& tile) { return EnterIfWanted(tile); });
    // Waits where the other handlers drop: if two tiles run out of space, the second prompt
    // follows the first instead of being lost.
    model->onNotEnoughSpaceToDownload.Subscribe(
        *this, WhileBusy::Wait, [this](const Ref<GameTile>& tile) { return ShowNotEnoughSpacePrompt(tile); });
    model->onTapDeleteActivityCache.Subscribe(*this, WhileBusy::Drop,
        [this](const Ref<GameTile>& tile) { return ShowDeleteGameCachePrompt(tile); });
    co_await manager.OpenView(manager.homeView, animated);
    // From here on the home view has finished opening, as the await above has returned.
    ShowCoins(manager.homeView->object());
    manager.OpenVqmSurveyIfNeeded();
    TrackUserEngagementIfNeeded();
}

// A game whose download ends when its player has chosen another one stays where it is.
Task<void> TileFlow::EnterIfWanted(Ref<GameTile> tile) {
    const Ref<GameTile>& last = manager.lastTapGameTile.value();
    // Without an earlier tap any tile is wanted. Otherwise the object names are compared: after
    // taps on A and then B, the end of A's download finds B here and opens nothing.
    const bool isWanted = !last || last->object().name == tile->object().name;
    Logger::Log(std::string("Should ") + (isWanted ? "" : "NOT") + " open game tile detail. lastTile: "
        + (last ? last->object().name : "") + ", currentTile: " + tile->object().name);
    if (isWanted)
        co_await manager.OpenGameTileDetailsView(tile);
}

Task<void> TileFlow::ShowNotEnoughSpacePrompt(Ref<GameTile> tile) {
    const auto model = AlertDialogViewModel::AddressableSceneNotEnoughSpaceAlert(tile->primaryGame()->name);
    const Ref<AlertDialogView> dialog = co_await manager.OpenAlertDialog(model);
    // The handlers take a copy of the scene name, so they do not need the tile when a button is
    // tapped.
    const std::string scene = tile->gameSceneName;
    Analytics::TrackSceneDownloadNotEnoughSpaceAlert(scene);
    // Bound to the dialog, which therefore has to be open before the buttons can be connected.
    model->onTapLeftButton.Subscribe(*dialog, [dialog, scene] {
        Analytics::TrackSceneDownloadNotEnoughSpaceAlertAction(scene, "OK");
        Forget(dialog->Close());
    });
    model->onTapRightButton.Subscribe(*dialog, [dialog, scene] {
        Analytics::TrackSceneDownloadNotEnoughSpaceAlertAction(scene, "Settings");
        Forget(dialog->Close());
        SettingsUtils::OpenSettingsApp();
    });
}

// Clears the stored scene first and only then refreshes the tile's buttons, so that they show the
// state after the removal. Tile and dialog are tested after the wait, because either may have gone
// by then. The dialog stays open until the clearing has ended.
static Task<void> RemoveGame(Ref<GameTile> tile, Ref<AlertDialogView> dialog) {
    co_await AddressableSceneLoader::shared().ClearCacheAsync(tile->gameSceneName);
    if (tile)
        tile->UpdateMetadataSectionButtons();
    if (dialog)
        co_await dialog->Close();
}

Task<void> TileFlow::ShowDeleteGameCachePrompt(Ref<GameTile> tile) {
    const auto model = AlertDialogViewModel::AddressableRemoveCacheAlert();
    const Ref<AlertDialogView> dialog = co_await manager.OpenAlertDialog(model);
    const std::string scene = tile->gameSceneName;
    Analytics::TrackRemoveAddressableSceneCacheAlert(scene);
    model->onTapLeftButton.Subscribe(*dialog, [dialog, scene] {
        Analytics::TrackRemoveAddressableSceneCacheAlertAction(scene, "Cancel");
        Forget(dialog->Close());
    });
    // Returns the task of the removal, so a second tap on the button is dropped while the first is
    // still clearing.
    model->onTapRightButton.Subscribe(*dialog, WhileBusy::Drop, [dialog, tile, scene] {
        Analytics::TrackRemoveAddressableSceneCacheAlertAction(scene, "Remove");
        return RemoveGame(tile, dialog);
    });
}
