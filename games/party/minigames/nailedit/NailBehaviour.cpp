/*
 * Runs a single nail: it waits hidden, is shown, takes blows, and ends either hammered in or grown
 * out. A blow does not move the nail here; it is judged and passed on through hitObserver, and
 * whoever listens answers with SinkTo and SetProgressComplete.
 */
#include "games/party/minigames/nailedit/NailBehaviour.h"

#include "engine/core/PhysicsTime.h"
#include "engine/core/Rect.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "games/party/kit/PlayerHammer.h"

namespace Bomblin::NailedIt {

void NailBehaviour::OnCreated() {
    collider_ = object().Find<Collider>();
    collider_->SetEnabled(false);
    collider_->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) { HandleTrigger(*other); });
    image->SetActive(false);
}

glm::vec3 NailBehaviour::GetColliderTopCenter() const {
    const Rect bounds = collider_->bounds();
    return {bounds.center().x, bounds.max.y, 0};
}

void NailBehaviour::Show() {
    // A nail can be decided before its player has joined, and must then stay hidden.
    if (IsComplete())
        return;
    state_ = State::Shown;
    image->SetActive(true);
    collider_->SetEnabled(true);
}

void NailBehaviour::SinkTo(float depth) {
    // The depth is counted from the start, not from the last call: going from 0.4 to 0.5 moves the
    // nail down by 0.1. Local positions keep this and the shaft's length right when the parent is
    // lifted.
    const float step = depth - std::exchange(depth_, depth);
    transform().SetLocalPosition(transform().localPosition() - glm::vec3(0, step, 0));
    if (shaft)
        shaft->transform().SetLocalScale({1, transform().localPosition().y - shaftEnd, 1});
}

void NailBehaviour::SetProgressComplete(bool isHammeredIn) {
    state_ = isHammeredIn ? State::Hammered : State::GrownTooHigh;
    collider_->SetEnabled(false);
    (isHammeredIn ? hammeredEffect : grownTooHighEffect)->Play();
    if (isHammeredIn)
        return;

    Animate(LocalAngleOf(*image), 400, {.seconds = secondsToSpinOff, .easing = Easing::Linear});
    Animate(LocalPositionOf(*image), {0, 1.8f, 0},
        {.seconds = secondsToSpinOff, .easing = Easing::Linear, .whenDone = [this] {
             image->SetActive(false);
         }});
}

void NailBehaviour::HandleTrigger(const Collider& other) {
    const Ref<PlayerHammer> hammer = other.object().Find<PlayerHammer>();
    if (state_ != State::Shown || !other.IsEnabled() || !hammer || !hammer->ShouldEnableTriggerEnter())
        return;
    const bool isCoolingDown = lastHitTime_ && !HasPhysicsRunFor(config->nailHitCooldown, *lastHitTime_);
    // Upward speeds are positive, so with a limit of -0.1 both a rising hammer and one sinking at
    // 0.05 are ignored. Such touches return before the time is noted and start no cooldown.
    if (isCoolingDown || hammer->velocityY() > config->minimumNegativeYVelocityForHit)
        return;

    lastHitTime_ = Now().physicsSeconds();
    hitEffect->Play();
    for (const Ref<Animator>& animator : animators)
        animator->SetTrigger("hit");
    // The height is taken before listeners can move the nail. A swing from 1.5 onto a top at 0.9
    // gives 0.6.
    hitObserver.Raise(hammer->SignalHitAndGetMaxTravelDistance() - GetColliderTopCenter().y);
}

} // namespace Bomblin::NailedIt
