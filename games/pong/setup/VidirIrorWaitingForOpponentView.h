#pragma once

#include "games/pong/setup/VidirIrorSetupView.h"

namespace VidirIror {

// Over the empty court, while a stranger is looked for or the friend gets ready. If no stranger comes, the
// computer steps in.
class VidirIrorWaitingForOpponentView : public VidirIrorSetupView {
public:
    enum class Action { Next, Close, ConnectionError };

    AsyncMessageBroker<Action> actions;

    float delayForChangeFromOnlineQuickMatchToPlayerVsComputer = 15; // seconds, give or take a fifth

private:
    void Build() override { AddBackButton("close"); }
    void OnPresented(const CancellationToken& presentation) override { Forget(Main(presentation)); }
    void OnBack() override { internalActions_.Publish(Action::Close); }

    Task<void> Main(CancellationToken presentation);
    Task<void> ShowOverlayTextIfNeeded(CancellationToken run);
    Task<void> WaitForOpponent(CancellationToken run);
    Task<void> ReplaceOpponentLater(CancellationToken run);
    Task<void> HandleOpponentReplacedByComputer(CancellationToken run);
    Task<void> HandleDevelopmentKeys(CancellationToken run);

    AsyncMessageBroker<Action> internalActions_;
};

} // namespace VidirIror
