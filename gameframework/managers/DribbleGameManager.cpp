/*
 * Puts a second landing view between the first one and the ball games. Play on the first view
 * closes it and opens the second, whose play button launches the chosen game and whose close
 * button leads back. The second view is instantiated anew at each opening, but its model is made
 * once in OnCreated and keeps its bindings. A notice about the ball is also shown on arrival until
 * the player has confirmed it.
 */
#include "gameframework/managers/DribbleGameManager.h"

#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/text/TableNameMethods.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "gameframework/views/landing/DribbleGameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "progression/ProgressManager.h"

#include <algorithm>

using TableNameMethods::GetTableString;

DribbleGameManager::DribbleGameManager()
    : dribbleGameTileDetailsViewPrefab(DribbleGameTileDetailsView::StandardTemplate()) {}

void DribbleGameManager::OnCreated() {
    MultiClassicARGameManager::OnCreated();
    Forget(ShowOnboardingAlertDialogueIfNeeded());
    // Made once and bound once: binding again at each opening would add a second set of handlers
    // to the same model.
    dribbleGameTileDetailsViewModel =
        std::make_shared<GameTileDetailsViewModel>(dribbleGameTilePrefab.prototype());
    SetupBindingsForDribbleGameTileDetailsView(*dribbleGameTileDetailsViewModel);
}

// Until the player has confirmed it once.
Task<void> DribbleGameManager::ShowOnboardingAlertDialogueIfNeeded() {
    if (PlayerPrefsStore::shownDribbleOnboardingDialogue.value())
        co_return;
    const auto model = std::make_shared<AlertDialogViewModel>(AlertDialogViewModel::Options {
        .title = GetTableString("dribble_ball_is_required_title", TableName::DribbleTable),
        .content = GetTableString("dribble_ball_is_required_message", TableName::DribbleTable),
        .leftButtonText = GetTableString("button_ok")});
    const Ref<AlertDialogView> dialog = co_await OpenAlertDialog(model);
    // The flag is set by the tap and not by the showing, so a player who leaves without confirming
    // sees the notice again next time.
    model->onTapLeftButton.Subscribe(*this, [dialog] {
        Forget(dialog->Close());
        PlayerPrefsStore::shownDribbleOnboardingDialogue.Set(true);
    });
}

// ---- The landing view, and the one behind it ------------------------------------------------------------

void DribbleGameManager::SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) {
    // The base bindings are not called here, because play must open the second view instead of
    // starting a game.
    viewModel.onTapClose.Subscribe(*this, WhileBusy::Drop, [this] { return LoadHomeUIScene(gameTile()); });
    viewModel.onTapHelp.Subscribe(
        *this, WhileBusy::Drop, [this] { return OpenGameInstructionsView(gameTile()->primaryGame()); });
    // The tapped game is ignored; the choice is made on the second view.
    viewModel.onTapPlay.Subscribe(*this, WhileBusy::Drop,
        [this](const std::shared_ptr<ActivityBase>&) { return OpenDribbleGameTileDetailsView(); });
    viewModel.onTapHighlight.Subscribe(
        *this, WhileBusy::Drop, [this] { return OpenSessionHistoryView(dribbleGameTilePrefab.prototype()); });
}

Task<void> DribbleGameManager::OpenDribbleGameTileDetailsView() {
    // The first view has to be gone before the second opens, so that the stack holds one landing
    // view and not two.
    co_await CloseAllViews(Animated::Yes);
    dribbleGameTileDetailsView = dribbleGameTileDetailsViewPrefab.Instantiate(object());
    dribbleGameTileDetailsView->SetModel(dribbleGameTileDetailsViewModel);
    co_await OpenView(dribbleGameTileDetailsView);
    ShowCoins(dribbleGameTileDetailsView->object());
}

void DribbleGameManager::SetupBindingsForDribbleGameTileDetailsView(GameTileDetailsViewModel& viewModel) {
    viewModel.onTapClose.Subscribe(*this, WhileBusy::Drop, [this] { return ReturnToGameTileDetailsView(); });
    viewModel.onTapPlay.Subscribe(*this, WhileBusy::Drop,
        [this](const std::shared_ptr<ActivityBase>& game) { return LaunchGame(game); });
}

Task<void> DribbleGameManager::ReturnToGameTileDetailsView() {
    co_await CloseView(dribbleGameTileDetailsView);
    co_await OpenGameTileDetailsView();
}

// ---- The game ----------------------------------------------------------------------------------------

Task<void> DribbleGameManager::OpenGameplayView(Ref<SceneObject> mainGameObject, bool isRestart) {
    // An object that belongs to no launcher is not a game of this scene, so unless this is a
    // restart the request leads to the second landing view.
    const bool isGame = std::any_of(gameLaunchers.begin(), gameLaunchers.end(),
        [&](const GameLauncher& launcher) { return launcher.mainGameObject == mainGameObject; });
    if (isRestart || isGame)
        Forget(MultiClassicARGameManager::OpenGameplayView(mainGameObject, isRestart));
    else
        Forget(OpenDribbleGameTileDetailsView());
    // Both branches above are started and not awaited, so the task is done before the view or the
    // game is there. Callers can't take its end as a sign that anything is open.
    co_return;
}
