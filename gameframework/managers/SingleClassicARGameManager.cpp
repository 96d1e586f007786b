/*
 * Runs a scene with a single game, so there is nothing to look up when the player taps play. The
 * taps lead through PrepareAndOpenGameplayView to OpenGameplayView, which starts mainGameObject. A
 * restart reloads the scene with a flag, and OnCreated then opens the gameplay at once instead of
 * the details view.
 */
#include "gameframework/managers/SingleClassicARGameManager.h"

#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/views/landing/GameInstructionsViewModel.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "progression/GameLandingView.h"

void SingleClassicARGameManager::OnCreated() {
    SetupBindingsForGameUIManager(*gameUIManager);
    // The presence of the key decides, not the value stored under it.
    Forget(TakeRestartData().contains(isGameRestart) ? OpenGameplayView(true) : OpenGameTileDetailsView());
}

void SingleClassicARGameManager::SetupBindingsForGameLandingView(GameLandingViewModel& viewModel) {
    BaseClassicARGameManager::SetupBindingsForGameLandingView(viewModel);
    // The tapped activity is ignored. The tile is asked for its primary game at the time of the
    // tap, not when the binding is made.
    viewModel.onTapPlay.Subscribe(*this, WhileBusy::Drop, [this](const std::shared_ptr<ActivityBase>&) {
        return PrepareAndOpenGameplayView(gameTile()->primaryGame());
    });
}

void SingleClassicARGameManager::SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) {
    BaseClassicARGameManager::SetupBindingsForGameTileDetailsView(viewModel);
    viewModel.onTapPlay.Subscribe(*this, WhileBusy::Drop, [this](const std::shared_ptr<ActivityBase>&) {
        return PrepareAndOpenGameplayView(gameTile()->primaryGame());
    });
}

void SingleClassicARGameManager::SetupBindingsForGameInstructionView(
    const std::shared_ptr<ActivityBase>& game, GameInstructionsViewModel& viewModel,
    GameInstructionsView& view) {
    BaseClassicARGameManager::SetupBindingsForGameInstructionView(game, viewModel, view);
    // Here the game comes from the caller; the lambda holds a shared pointer to it, so it stays
    // alive as long as the subscription does.
    viewModel.onTapPlay.Subscribe(
        *this, WhileBusy::Drop, [this, game] { return PrepareAndOpenGameplayView(game); });
}

Task<void> SingleClassicARGameManager::PrepareAndOpenGameplayView(std::shared_ptr<ActivityBase> game) {
    return PrepareAndOpen(game, [this] { return OpenGameplayView(false); });
}

Task<void> SingleClassicARGameManager::OpenGameplayView(bool isRestart) {
    return StartGame(mainGameObject, isRestart);
}

Task<void> SingleClassicARGameManager::RestartGame() { return ReloadSceneWith({{isGameRestart, true}}); }
