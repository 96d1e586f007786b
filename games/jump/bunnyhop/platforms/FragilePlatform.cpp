#include "games/jump/bunnyhop/platforms/FragilePlatform.h"

#include "engine/async/TaskQueue.h"
#include "engine/async/Waits.h"
#include "games/jump/bunnyhop/platforms/PlatformTouch.h"

namespace BunnyHop {

static float Seconds(int milliseconds) { return float(milliseconds) / 1000; }

void FragilePlatform::OnStart() {
    SubscribeToTouches(*trigger, *this, [this] { triggerDisappearance.Publish(); });
    triggerDisappearance.Subscribe(*this, WhileBusy::Drop, [this] { return BreakAndRespawn(); });
}

Task<void> FragilePlatform::BreakAndRespawn() {
    standingFeedbacks->Play();
    CallAfter(Seconds(breakingFeedbacksStartTime), [this] { breakingFeedbacks->Play(); });
    co_await Delay(Seconds(standableTime));

    standingFeedbacks->Stop();
    collider2D->SetEnabled(false);
    CallAfter(Seconds(respawnFeedbacksStartTime), [this] { respawnFeedbacks->Play(); });
    co_await Delay(Seconds(respawnTime));

    collider2D->SetEnabled(true);
}

} // namespace BunnyHop
