/*
 * Runs a scene that holds several games and starts the one whose id matches the activity the
 * player tapped. A tap on the landing or details view goes through LaunchGame, which finds the
 * launcher and passes its scene object on to PrepareAndOpenGameplayView, OpenGameplayView and
 * finally StartGame. gameLauncherIndex keeps that choice, so that RestartGame can carry it through
 * the scene reload to OpenFirstView. A restart goes straight to the game, past the details view
 * and PrepareAndOpen.
 */
#include "gameframework/managers/MultiClassicARGameManager.h"

#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/views/landing/GameInstructionsViewModel.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "progression/GameLandingView.h"

#include <fmt/format.h>

#include <algorithm>

static constexpr const char* gameLauncherIndexKey = "gameLauncherIndex";

void MultiClassicARGameManager::OnCreated() {
    for (const GameLauncher& launcher : gameLaunchers)
        SetupBindingsForGameUIManager(*launcher.gameUIManager);
    Forget(OpenFirstView(TakeRestartData()));
}

// An ordinary function, not a coroutine: it has finished with restartData when it returns, so
// OnCreated can pass a temporary.
Task<void> MultiClassicARGameManager::OpenFirstView(const RestartData& restartData) {
    const auto index = restartData.find(gameLauncherIndexKey);
    // -1 stands for a missing index. With three launchers the test below accepts 0 to 2, while -1
    // or 3 leads to the details view. The cast throws std::bad_any_cast if the stored value is not
    // an int.
    const int wanted = index == restartData.end() ? -1 : std::any_cast<int>(index->second);
    if (!restartData.contains(isGameRestart) || wanted < 0 || wanted >= std::ssize(gameLaunchers))
        return OpenGameTileDetailsView();
    // Stored again so that a second restart passes on the same game and not the default 0.
    gameLauncherIndex = wanted;
    return OpenGameplayView(gameLaunchers[wanted].mainGameObject, true);
}

void MultiClassicARGameManager::SetupBindingsForGameLandingView(GameLandingViewModel& viewModel) {
    BaseClassicARGameManager::SetupBindingsForGameLandingView(viewModel);
    viewModel.onTapPlay.Subscribe(*this, WhileBusy::Drop,
        [this](const std::shared_ptr<ActivityBase>& game) { return LaunchGame(game); });
}

void MultiClassicARGameManager::SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) {
    BaseClassicARGameManager::SetupBindingsForGameTileDetailsView(viewModel);
    viewModel.onTapPlay.Subscribe(*this, WhileBusy::Drop,
        [this](const std::shared_ptr<ActivityBase>& game) { return LaunchGame(game); });
}

void MultiClassicARGameManager::SetupBindingsForGameInstructionView(const std::shared_ptr<ActivityBase>& game,
    GameInstructionsViewModel& viewModel, GameInstructionsView& view) {
    BaseClassicARGameManager::SetupBindingsForGameInstructionView(game, viewModel, view);
    viewModel.onTapPlay.Subscribe(*this, WhileBusy::Drop,
        [this, game] { return PrepareAndOpenGameplayView(game, gameLaunchers.at(0).mainGameObject); });
}

Task<void> MultiClassicARGameManager::LaunchGame(std::shared_ptr<ActivityBase> game) {
    // If two launchers have the same selector, the first one wins.
    const auto launcher =
        std::find_if(gameLaunchers.begin(), gameLaunchers.end(), [&](const GameLauncher& each) {
            return each.gameIdSelector == GameIdMethods::StringValue(game->id);
        });
    const bool isFound = launcher != gameLaunchers.end();
    // Set before the throw, so a failed lookup leaves -1, which OpenFirstView does not accept as a
    // game.
    gameLauncherIndex = isFound ? int(launcher - gameLaunchers.begin()) : -1;
    if (!isFound)
        throw std::runtime_error(
            fmt::format("Unable to find gameLauncher with gameId = {}.", GameIdMethods::Name(game->id)));
    return PrepareAndOpenGameplayView(game, launcher->mainGameObject);
}

Task<void> MultiClassicARGameManager::PrepareAndOpenGameplayView(
    std::shared_ptr<ActivityBase> game, Ref<SceneObject> mainGameObject) {
    return PrepareAndOpen(game, [this, mainGameObject] { return OpenGameplayView(mainGameObject, false); });
}

Task<void> MultiClassicARGameManager::OpenGameplayView(Ref<SceneObject> mainGameObject, bool isRestart) {
    return StartGame(mainGameObject, isRestart);
}

Task<void> MultiClassicARGameManager::RestartGame() {
    // The index travels as an int, the exact type that OpenFirstView casts to.
    return ReloadSceneWith({{isGameRestart, true}, {gameLauncherIndexKey, gameLauncherIndex}});
}
