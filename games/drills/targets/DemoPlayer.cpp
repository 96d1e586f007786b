/*
 * Relaxes the body at each Play and then strikes the first suitable target in the order of the
 * scene: enabled, not one to avoid, and either its own or without an owner.
 */
#include "games/drills/targets/DemoPlayer.h"

#include "engine/core/World.h"
#include "games/drills/targets/HittableTarget.h"

// One after the other: two may be too far apart for both arms.
Ref<HittableTarget> DemoPlayer::NextTarget() const {
    for (const Ref<HittableTarget>& target : ActiveScene().FindAllInChildren<HittableTarget>()) {
        // Hesitation makes the target seem younger: at an age of 0.5 s, 0.2 s of it leave 0.3 s.
        const bool isSeen = HasReactedTo(Now().realSeconds() - target->timeStart() - secondsToHesitate);
        const std::string& owner = target->object().tag;
        const bool isOwn = owner.empty() || owner == "Player" + std::to_string(playerIndex + 1);
        if (isSeen && isOwn && target->IsEnabled() && target->state() != HittableTarget::State::Avoid)
            return target;
    }
    return {};
}

void DemoPlayer::Play() {
    body().Relax();
    if (const Ref<HittableTarget> target = NextTarget())
        Strike(target->transform().position());
}
