#pragma once

#include "games/pong/setup/VidirIrorSetupView.h"

namespace VidirIror {

class VidirIrorOpponentConfigHUDManager;

// Announces the opponent. Friends begin to talk here; strangers tell each other that they are ready.
class VidirIrorOpponentJoinedView : public VidirIrorSetupView {
public:
    enum class Action { Next, ConnectionError };

    AsyncMessageBroker<Action> actions;

    Ref<VidirIrorOpponentConfigHUDManager> opponentConfigHUDManager; // set by the scene
    float duration = 1.5f;                                           // until its caption has faded

private:
    enum class Voice { IfNeeded, ForcedForDebug };

    void Build() override {}
    void OnPresented(const CancellationToken& presentation) override { Forget(Main(presentation)); }

    Task<void> Main(CancellationToken presentation);
    Task<void> OpponentJoined(CancellationToken run);
    Task<void> WatchFriend(CancellationToken run);
    Task<void> StartAgoraIfNeeded(Voice voice);
    Task<void> HandleDevelopmentKeys(CancellationToken run);

    AsyncMessageBroker<Action> internalActions_;
};

} // namespace VidirIror
