#include "games/drills/targets/DemoPlayer.h"

#include "engine/core/World.h"
#include "games/drills/targets/HittableTarget.h"

// One after the other: two may be too far apart for both arms.
Ref<HittableTarget> DemoPlayer::NextTarget() const {
    for (const Ref<HittableTarget>& target : ActiveScene().FindAllInChildren<HittableTarget>()) {
        const bool isSeen = HasReactedTo(Now().realSeconds() - target->timeStart());
        if (isSeen && target->IsEnabled() && target->state() != HittableTarget::State::Avoid)
            return target;
    }
    return {};
}

void DemoPlayer::Play() {
    body().Relax();
    if (const Ref<HittableTarget> target = NextTarget())
        Reach(target->transform().position());
}
