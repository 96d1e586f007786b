/*
 * Reaches for the enabled target with the lowest number, once it is this player's own and has been
 * noticed. If the lowest one belongs to the other player, this one waits and does not take a
 * higher number.
 */
#include "games/drills/targets/CountingDemoPlayer.h"

#include "engine/core/World.h"
#include "games/drills/targets/HittableTarget.h"

#include <limits>

static constexpr double secondsToLower = 0.6;

static int TurnOf(const HittableTarget& target) {
    // TargetId is 0 without a readable number; the largest int sorts such targets last.
    return target.TargetId() > 0 ? target.TargetId() : std::numeric_limits<int>::max();
}

static Ref<HittableTarget> NextTarget() {
    Ref<HittableTarget> next;
    for (const Ref<HittableTarget>& target : ActiveScene().FindAllInChildren<HittableTarget>())
        if (target->IsEnabled() && (!next || TurnOf(*target) < TurnOf(*next)))
            next = target;
    return next;
}

bool CountingDemoPlayer::IsOwn(const HittableTarget& target) const {
    using State = HittableTarget::State;
    return target.state() != (playerIndex == 0 ? State::TwoPlayer2P : State::TwoPlayer1P);
}

void CountingDemoPlayer::Play() {
    const double now = Now().realSeconds();
    const Ref<HittableTarget> target = NextTarget();
    const bool isDue = target && IsOwn(*target) && HasNoticed(*target);
    // A due target first frees both arms for the new reach.
    if (isDue || now - lastReach_ > secondsToLower)
        body().Relax();
    if (isDue) {
        Reach(target->transform().position());
        lastReach_ = now;
    }
}
