/*
 * Runs a landing scene whose play buttons load another scene instead of waking an object in this
 * one. A tap on play passes the readiness check, then an optional instruction view, then the load
 * itself, covered by a transition view if the scene sets one. A successful load ends this manager
 * along with its scene, while a failed one removes the extra views and leaves the player on the
 * landing view.
 */
#include "gameframework/managers/DetailsViewOnlyGameManager.h"

#include "engine/core/World.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/ui/SceneTransitionView.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/views/landing/GameInstructionsViewModel.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"

void DetailsViewOnlyGameManager::OnCreated() { Forget(OpenGameTileDetailsView()); }

void DetailsViewOnlyGameManager::SetupBindingsForGameLandingView(GameLandingViewModel&) {
    throw std::logic_error("A scene without its games has no landing view for mods");
}

void DetailsViewOnlyGameManager::SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) {
    BaseGameManager::SetupBindingsForGameTileDetailsView(viewModel);
    viewModel.onTapPlay.Subscribe(*this, WhileBusy::Drop,
        [this](const std::shared_ptr<ActivityBase>& game) { return PrepareAndOpenGameplayView(game); });
}

void DetailsViewOnlyGameManager::SetupBindingsForGameInstructionView(
    const std::shared_ptr<ActivityBase>& game, GameInstructionsViewModel& viewModel,
    GameInstructionsView& view) {
    BaseGameManager::SetupBindingsForGameInstructionView(game, viewModel, view);
    viewModel.onTapPlay.Subscribe(
        *this, WhileBusy::Drop, [this, game] { return PrepareAndOpenGameplayView(game); });
}

Task<void> DetailsViewOnlyGameManager::PrepareAndOpenGameplayView(std::shared_ptr<ActivityBase> game) {
    if (!co_await IsReadyToPlay(game))
        co_return;
    const Ref<SetupInstructionView> instructions =
        ShowSetupInstructionViewIfNeeded(gameTile()->setupInstructionType);
    if (!instructions) {
        co_await OpenGameplayView(game);
        co_return;
    }
    Forget(OpenView(instructions)); // in front of the landing view, which gets no keys meanwhile
    // Not awaited, so the play handler ends here while the instructions are still in front.
    Forget(OpenWhenSkipped(instructions, game));
}

Task<void> DetailsViewOnlyGameManager::OpenWhenSkipped(
    Ref<SetupInstructionView> instructions, std::shared_ptr<ActivityBase> game) {
    co_await instructions->skipButton->clicked.Next();
    // Outcome waits without throwing, which leaves time to close the instructions; awaiting the
    // same task again then passes the failure on.
    const Task<void> opening = OpenGameplayView(game); // the instructions go with the scene
    if (co_await Outcome(opening) == TaskStatus::Failed)
        co_await CloseView(instructions);
    co_await opening;
}

Task<void> DetailsViewOnlyGameManager::OpenGameplayView(std::shared_ptr<ActivityBase> game) {
    // A yes has to be taken back with StayHere if the load fails, or the next tap on play would
    // stop here.
    if (!BeginLeaving())
        co_return;
    Ref<View> transition;
    if (sceneTransitionViewPrefeb)
        transition = co_await PushGamePlayTransitionView(sceneTransitionViewPrefeb, 1);
    // Just an addressable tile hands over the name of the scene being left; for the others there
    // is none to pass.
    const Task<void> loading = LeaveSceneFor( // which takes this manager with it
        game->sceneName, gameTile()->isAddressable() ? std::optional(ActiveScene().name) : std::nullopt);
    if (co_await Outcome(loading) == TaskStatus::Succeeded)
        co_return;
    StayHere();
    if (transition)
        co_await CloseView(transition);
    co_await loading; // throws
}
