#include "games/drills/targets/CountingDemoPlayer.h"

#include "games/drills/targets/HittableTarget.h"

#include <limits>

static int TurnOf(const HittableTarget& target) {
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

// Hands that wait are held before the chest, where they touch nothing and have the shortest ways.
void CountingDemoPlayer::Play() {
    body().Relax();
    body().RaiseGuard();
    const Ref<HittableTarget> target = NextTarget();
    if (target && IsOwn(*target) && HasNoticed(*target))
        Reach(target->transform().position());
}
