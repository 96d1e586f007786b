/*
 * A touch publishes a message, and the message runs one coroutine that waits, takes the collider
 * away, waits again and puts it back.
 */
#include "games/jump/bunnyhop/platforms/FragilePlatform.h"

#include "engine/async/TaskQueue.h"
#include "engine/async/Waits.h"
#include "games/jump/OptionalFeedbacks.h"
#include "games/jump/bunnyhop/platforms/PlatformTouch.h"

namespace BunnyHop {

static float Seconds(int milliseconds) { return float(milliseconds) / 1000; }

void FragilePlatform::OnStart() {
    SubscribeToTouches(*this, trigger, [this] { triggerDisappearance.Publish(); });
    // Touches repeat in each physics step; Drop ignores those that come while a cycle runs, so
    // cycles never overlap.
    triggerDisappearance.Subscribe(*this, WhileBusy::Drop, [this] { return BreakAndRespawn(); });
}

Task<void> FragilePlatform::BreakAndRespawn() {
    PlayIfPresent(standingFeedbacks);
    CallAfter(Seconds(breakingFeedbacksStartTime), [this] { PlayIfPresent(breakingFeedbacks); });
    co_await Delay(Seconds(standableTime));

    StopIfPresent(standingFeedbacks);
    collider2D->SetEnabled(false);
    // With the defaults this plays 1.8 s after the platform gave way, 0.2 s before the collider
    // returns.
    CallAfter(Seconds(respawnFeedbacksStartTime), [this] { PlayIfPresent(respawnFeedbacks); });
    co_await Delay(Seconds(respawnTime));

    collider2D->SetEnabled(true);
}

} // namespace BunnyHop
