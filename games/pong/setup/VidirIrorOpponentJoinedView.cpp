/*
 * Runs the short step in which the player learns who the opponent is. Main shows the caption and
 * the opponent's HUD, then lets OpponentJoined, the development keys and the voice chat run side
 * by side. The tasks that can end the step report through internalActions_, and the first action
 * to arrive there decides. Main then ends the shared run, clears the screen and only after that
 * publishes the action to the outside.
 */
#include "games/pong/setup/VidirIrorOpponentJoinedView.h"

#include "games/pong/PongText.h"
#include "games/pong/match/VidirIrorOpponentConfigHUDManager.h"
#include "games/pong/match/VidirIrorOverlayTextManager.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

Task<void> VidirIrorOpponentJoinedView::Main(CancellationToken) {
    // Asked for before the tasks start, so that an action published right away still finds its
    // waiter.
    const auto outcome = internalActions_.Next();
    setupManager->overlayTextManager->SetText({PongText("vidir_iror_opponent_joined").Text()});
    if (const auto& opponent = playersConfigManager().playersConfig().value().remotePlayerConfig)
        opponentConfigHUDManager->ShowHUD(setupConfig(), *opponent);

    // Ending this lifetime stops the tasks that were given it. The voice task gets no token, so it
    // may go on joining after the view is done.
    Lifetime run;
    Forget(OpponentJoined(run));
    Forget(HandleDevelopmentKeys(run));
    Forget(StartAgoraIfNeeded(Voice::IfNeeded));
    const auto [action] = co_await outcome;
    run.End();
    opponentConfigHUDManager->HideHUD();
    co_await setupManager->overlayTextManager->ClearTextAsync();
    actions.Publish(action);
}

Task<void> VidirIrorOpponentJoinedView::OpponentJoined(CancellationToken run) {
    const bool isReplaced = setupConfig().isOpponentReplacedByComputer;
    const bool isWithFriends = setupConfig().isPlayWithFriends();
    if (isWithFriends && !isReplaced)
        Forget(WatchFriend(run));
    // The fade counts as part of duration: with 1.5 seconds and a fade of 0.5, the wait is 1. A
    // fade longer than duration gives no wait instead of a negative one.
    co_await Delay(std::max(0.0f, duration - setupManager->overlayTextManager->hideAnimationDuration));
    if (isWithFriends || isReplaced) {
        internalActions_.Publish(Action::Next);
        co_return;
    }

    // This view has no way back, so a stranger who never answers must not hold the player here.
    Forget(connectionManager().GiveUpOpponentLater(run));
    const bool areReady = co_await connectionManager().AnnounceReady(run);
    internalActions_.Publish(areReady ? Action::Next : Action::ConnectionError);
}

Task<void> VidirIrorOpponentJoinedView::WatchFriend(CancellationToken) {
    co_await Until([this] {
        return connectionManager().state().value() != PhotonConnectionState::WaitingForAnnounceReady;
    });
    // Until the friends move on, both sides stay in WaitingForAnnounceReady, so leaving that state
    // here counts as a lost connection.
    internalActions_.Publish(Action::ConnectionError);
}

// Both friends come to the same name: they have the same lobby and the same code.
Task<void> VidirIrorOpponentJoinedView::StartAgoraIfNeeded(Voice voice) {
    co_await NextFrame();
    const PhotonConnectionConfig& connection = connectionManager().connectionConfig.value();
    const bool isNeeded = setupConfig().isPlayWithFriends() && !setupConfig().isOpponentReplacedByComputer
        && connectionManager().state().value() == PhotonConnectionState::WaitingForAnnounceReady;
    // The debug voice overrides isNeeded, but not a missing invitation code, since the channel
    // name is built from it.
    if ((!isNeeded && voice != Voice::ForcedForDebug) || !connection.invitationCode())
        co_return;
    const std::string channel =
        (isNeeded ? connection.lobbyName() : "DEBUG") + "|" + connection.invitationCode()->invitationCode;
    if (!co_await setupManager->bridge->agoraManager->JoinChannel(channel))
        Logger::LogError("VidirIrorOpponentJoinedView: Failed to join the voice channel");
}

Task<void> VidirIrorOpponentJoinedView::HandleDevelopmentKeys(CancellationToken run) {
    // A can be pressed again and again to retry the voice channel; E or Escape leaves the loop and
    // ends the step as a connection error.
    while (co_await NextDevelopmentKey({Key::A, Key::E, Key::Escape}, run) == Key::A)
        Forget(StartAgoraIfNeeded(Voice::ForcedForDebug));
    internalActions_.Publish(Action::ConnectionError);
}

} // namespace VidirIror
