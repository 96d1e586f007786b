/*
 * Holds the waiting that inviting and joining share. WaitForFriend runs a race between the real
 * meeting, in WaitForMatchingVersion, and a development key that stands in for an outcome. The
 * derived views act on the result, and call AskToUpdate when this side's version is the older one.
 */
#include "games/pong/setup/VidirIrorPlayWithFriendsView.h"

#include "engine/async/TaskGroups.h"
#include "engine/ui/Elements.h"
#include "games/pong/network/voice/VidirIrorAudioChatControl.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

// Pause between two looks at the room while the other player's version is too old.
static constexpr float secondsUntilNextLook = 0.5f;

void VidirIrorPlayWithFriendsView::AddCornerButtons() {
    AddBackButton();
    object().Add<VidirIrorAudioChatControl>().button = AddRoundButton(*this,
        {.icon = "microphone", .kind = ButtonKind::Plain, .place = TopRight({Look::safeX, Look::safeY})});
}

Task<VidirIrorPlayWithFriendsView::InternalAction> VidirIrorPlayWithFriendsView::WaitForFriend(
    std::vector<Key> developmentKeys, CancellationToken) {
    // Both tasks hang on this local lifetime, so that the one that loses the race does not outlast
    // the function.
    const Lifetime run;
    const Task<InternalAction> meeting = WaitForMatchingVersion(run);
    const Task<Key> key = NextDevelopmentKey(std::move(developmentKeys), run);
    // First yields the position of the task that finished: 0 is the meeting, anything else the
    // key.
    if (co_await First(meeting, key) == 0)
        co_return meeting.result();

    switch (key.result()) {
    case Key::Space:
        setupManager->SetIsOpponentReplacedByComputer(true);
        co_return InternalAction::Next;
    case Key::I:
        co_return InternalAction::InvalidCode;
    case Key::A:
        co_return InternalAction::UpdateRequired;
    default:
        co_return InternalAction::ConnectionError;
    }
}

// A friend with an older version is told so on the own screen, and leaves. This side goes on waiting.
Task<VidirIrorPlayWithFriendsView::InternalAction> VidirIrorPlayWithFriendsView::WaitForMatchingVersion(
    CancellationToken run) {
    using enum VidirIrorPlayersConfig::CompareVersionResult;
    while (co_await connectionManager().EnsureWaitForPlayers(run)) {
        const auto versions = playersConfigManager().playersConfig().value().CompareVersion();
        // Three cases: a match goes on, a friend with the older version keeps the loop running,
        // and what remains means that this side has to update.
        if (versions != RemotePlayerUpdateRequired)
            co_return versions == Match ? InternalAction::Next : InternalAction::UpdateRequired;
        Logger::LogError("VidirIror" + object().name + ": Remote player update required");
        co_await Delay(secondsUntilNextLook);
    }
    co_return InternalAction::ConnectionError;
}

Task<void> VidirIrorPlayWithFriendsView::AskToUpdate(CancellationToken) {
    // Done before the alert, so that the friend is not kept in the room with a player who is
    // reading a message.
    connectionManager().EnsureConnect(); // which leaves the room
    co_await setupManager->ShowErrorAlert(VidirIrorSetupManager::ErrorType::UpdateRequired);
    actions.Publish(Action::Back);
}

} // namespace VidirIror
