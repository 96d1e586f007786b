/*
 * Runs the life of one place on the board: Occupied with an expiry timer, then perhaps Cooldown,
 * then Empty again. Expiry is merely announced; a listener has to call RemoveTarget to clear the
 * place.
 */
#include "games/drills/teamflow/TwoPlayerOrderedTargetSlot.h"

#include "games/drills/targets/HittableTarget.h"

namespace TeamFlow {

static Ref<HittableTarget> HittableOf(const Ref<SceneObject>& target) {
    return target ? target->Find<HittableTarget>() : Ref<HittableTarget>();
}

int TwoPlayerOrderedTargetSlot::currentId() const {
    const Ref<HittableTarget> hittable = HittableOf(target_);
    return hittable ? hittable->TargetId() : 0;
}

void TwoPlayerOrderedTargetSlot::SetTarget(SceneObject& target, float targetExpiryTime) {
    target_ = target;
    state_ = State::Occupied;
    CallAfter(targetExpiryTime, [this] { timeExpired.Raise(*this); });
}

void TwoPlayerOrderedTargetSlot::RemoveTarget(TargetDisappearReason reason, float cooldownDuration) {
    // The expiry timer of the old target must go first, or it could run out on the next one.
    CancelCalls();
    if (const Ref<HittableTarget> hittable = HittableOf(target_))
        hittable->RemoveTarget(reason);
    // Cleared before the place is offered again, because a listener may set a new target at once,
    // within this very call if there is no cooldown.
    target_ = {};
    if (cooldownDuration > 0) {
        state_ = State::Cooldown;
        CallAfter(cooldownDuration, [this] { MakeSlotAvailable(); });
    } else {
        MakeSlotAvailable();
    }
}

void TwoPlayerOrderedTargetSlot::MakeSlotAvailable() {
    // Listeners count empty places, so the state has to change before the event.
    state_ = State::Empty;
    slotAvailable.Raise(*this);
}

void TwoPlayerOrderedTargetSlot::EndGame() {
    CancelCalls();
    // EndGame is not Empty, so the place isn't counted as free.
    state_ = State::EndGame;
}

std::vector<int> TwoPlayerOrderedTargetSlot::GetTargetIdList(
    const std::vector<Ref<TwoPlayerOrderedTargetSlot>>& slots) {
    std::vector<int> numbers;
    // Numbers come in the order of the places, unsorted; a target without a HittableTarget adds 0.
    for (const Ref<TwoPlayerOrderedTargetSlot>& slot : slots)
        if (slot->target())
            numbers.push_back(slot->currentId());
    return numbers;
}

} // namespace TeamFlow
