#pragma once

#include "games/pong/setup/VidirIrorSetupView.h"

namespace VidirIror {

// What inviting and joining have in common: both wait in the room until the friend is there too.
class VidirIrorPlayWithFriendsView : public VidirIrorSetupView {
public:
    enum class Action { Next, Back };

    AsyncMessageBroker<Action> actions;

protected:
    enum class InternalAction { Next, InvalidCode, ConnectionError, UpdateRequired };

    void OnBack() override { actions.Publish(Action::Back); }
    void AddCornerButtons();

    Task<InternalAction> WaitForFriend(std::vector<Key> developmentKeys, CancellationToken presentation);
    Task<void> AskToUpdate(CancellationToken presentation); // and goes back

private:
    Task<InternalAction> WaitForMatchingVersion(CancellationToken run);
};

} // namespace VidirIror
