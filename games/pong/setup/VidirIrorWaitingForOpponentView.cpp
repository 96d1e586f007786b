/*
 * Runs the wait for an opponent as a race between tasks. The connection, the computer that steps
 * in, the close button and the development keys publish on `internalActions_`, and Main takes the
 * first outcome. It then clears the court of text and passes the outcome on to `actions`, so the
 * outside hears of one result per presentation.
 */
#include "games/pong/setup/VidirIrorWaitingForOpponentView.h"

#include "engine/async/TaskGroups.h"
#include "engine/core/Random.h"
#include "games/pong/PongText.h"
#include "games/pong/court/VidirIrorWallAnimation.h"
#include "games/pong/match/VidirIrorOverlayTextManager.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

static constexpr float secondsUntilText = 0.2f;

Task<void> VidirIrorWaitingForOpponentView::Main(CancellationToken) {
    // Asked for before the tasks start, so that an outcome published straight away isn't missed.
    const auto outcome = internalActions_.Next();
    Lifetime run;
    Forget(ShowOverlayTextIfNeeded(run));
    Forget(WaitForOpponent(run));
    Forget(HandleOpponentReplacedByComputer(run));
    Forget(HandleDevelopmentKeys(run));
    const auto [action] = co_await outcome;
    run.End();
    // The outcome goes out only after this, so the next step doesn't begin over a moving wall or
    // the old text.
    co_await All({setupManager->wallAnimation->WaitForAnimation(),
        setupManager->overlayTextManager->ClearTextAsync()});
    actions.Publish(action);
}

Task<void> VidirIrorWaitingForOpponentView::ShowOverlayTextIfNeeded(CancellationToken) {
    // Waits for both, so the text comes after the wall animation, however long it takes, and after
    // 0.2 seconds at the least.
    co_await All({setupManager->wallAnimation->WaitForAnimation(), Delay(secondsUntilText)});
    setupManager->overlayTextManager->SetText({PongText("vidir_iror_wait_for_opponent").Text()});
}

Task<void> VidirIrorWaitingForOpponentView::WaitForOpponent(CancellationToken run) {
    // Publishes nothing here, because HandleOpponentReplacedByComputer reports Next in this case.
    if (setupConfig().isOpponentReplacedByComputer)
        co_return;
    const Task<bool> waiting = setupConfig().isPlayWithFriends()
        ? connectionManager().AnnounceReady(run)
        : connectionManager().EnsureWaitForPlayers(run);
    const bool isThere = co_await waiting;
    // Looked up again, since the computer may have stepped in during the wait. A failed connection
    // then no longer matters.
    if (!setupConfig().isOpponentReplacedByComputer)
        internalActions_.Publish(isThere ? Action::Next : Action::ConnectionError);
}

Task<void> VidirIrorWaitingForOpponentView::ReplaceOpponentLater(CancellationToken) {
    // With the default of 15 the computer comes after 12 to 18 seconds.
    co_await Delay(delayForChangeFromOnlineQuickMatchToPlayerVsComputer * Rng().Between(0.8f, 1.2f));
    setupManager->SetIsOpponentReplacedByComputer(true);
}

// In a friend's place, which only makers bring about, the computer sometimes takes a while to get ready.
Task<void> VidirIrorWaitingForOpponentView::HandleOpponentReplacedByComputer(CancellationToken run) {
    // A friend isn't replaced after a delay, so there the wait below lasts until something else
    // sets the flag, such as the Space key.
    if (!setupConfig().isPlayWithFriends())
        Forget(ReplaceOpponentLater(run));
    co_await Until([this] { return setupConfig().isOpponentReplacedByComputer; });
    if (setupConfig().isPlayWithFriends() && Rng().Below(2) == 1)
        co_await Delay(Rng().Between(0, 2));
    internalActions_.Publish(Action::Next);
}

Task<void> VidirIrorWaitingForOpponentView::HandleDevelopmentKeys(CancellationToken run) {
    if (co_await NextDevelopmentKey({Key::Space, Key::E}, run) == Key::Space)
        setupManager->SetIsOpponentReplacedByComputer(true);
    else
        internalActions_.Publish(Action::ConnectionError);
}

} // namespace VidirIror
