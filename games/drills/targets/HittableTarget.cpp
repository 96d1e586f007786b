/*
 * Runs one target from its appearance to its end: its looks by state, the time it shows, and what
 * counts as a hit. The collider's triggers lead to HandleTouch, on entering directly and on
 * staying by way of HandleStay, and a touch that passes raises targetHitObserver. isActive_ lets
 * only the first touch through, and restingHands_ holds the hands that spikes ignore. Neither a
 * hit nor the end of the time removes the target here; that takes a call to RemoveTarget.
 */
#include "games/drills/targets/HittableTarget.h"

#include "engine/core/Time.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Tween.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Look.h"
#include "gameframework/kit/body/StrikingHand.h"

#include <charconv>

void HittableTarget::OnCreated() {
    if (timerObject) {
        if (!timerImage)
            timerImage = timerObject->FindInChildren<ShapeRenderer>();
        timeStart_ = Now().realSeconds();
        ShowTime();
    }
    collider_ = object().Find<Collider>();
    if (collider_) {
        collider_->triggerEntered.Subscribe(
            *this, [this](const Ref<Collider>& other) { HandleTouch(other); });
        collider_->triggerStayed.Subscribe(*this, [this](const Ref<Collider>& other) { HandleStay(other); });
    }
    // Hands that are already this near when the target appears have not reached for it. They are
    // noted, so that spikes don't count them until they have left.
    if (roomOfRestingHands > 0)
        restingHands_ =
            Physics::Current().FindInCircle(transform().position(), roomOfRestingHands, LayerNamed("Pose"));
    // Applies the looks of the state that is already set.
    SetState(state_);
}

static void Show(const Ref<SceneObject>& part, bool isShown = true) {
    if (part)
        part->SetActive(isShown);
}

void HittableTarget::SetState(State state) {
    state_ = state;
    switch (state) {
    case State::Disabled:
        return ShowColor(white);
    case State::Normal:
        return ShowColor(normalColor);
    case State::Bonus:
        Show(bonusImage);
        return ShowGradient(bonusGradient);
    case State::Distance:
        // The picture needs both parts; if one is missing, the gradient takes its place.
        if (!distanceBonusEffect || !specialBackground)
            return ShowGradient(distanceGradient);
        specialBackground->picture = distanceBonusEffect;
        return specialBackground->SetEnabled(true);
    case State::Avoid:
        Show(crossImage);
        BeHarmlessAtFirst();
        return ShowColor(avoidColor);
    case State::TwoPlayer1P:
        return ShowGradient(twoPlayer1PGradient);
    case State::TwoPlayer2P:
        if (textLabel)
            textLabel->paint.color = white;
        return ShowGradient(twoPlayer2PGradient);
    case State::TwoPlayerBonus:
        Show(bullseye, false);
        Show(twoPlayerBonusImage);
        return ShowColor(twoPlayerBonusColor);
    }
    // Each case returns, so only a state without a case gets here, and a new one needs its own.
    throw std::logic_error("Need to explicitly handle all states in set state!");
}

void HittableTarget::BeHarmlessAtFirst() {
    if (harmlessSeconds <= 0)
        return;
    isActive_ = false;
    // RemoveTarget cancels this call, or else a target that is shrinking would become active
    // again.
    CallAfter(harmlessSeconds, [this] { isActive_ = true; });
}

bool HittableTarget::IsResting(const Ref<Collider>& hand) const {
    return std::ranges::count(restingHands_, hand) > 0;
}

void HittableTarget::ForgetHandsThatLeft() {
    const glm::vec2 place = transform().position();
    std::erase_if(restingHands_, [&](const Ref<Collider>& hand) {
        // Measured from the nearest point of the hand, not its centre. A hand that has gone from
        // the scene is dropped too, and one that left and comes back counts as a touch.
        return !hand || glm::distance(hand->ClosestPoint(place), place) > roomOfRestingHands;
    });
}

void HittableTarget::ShowColor(const Color& color) {
    if (!backgroundImage)
        return;
    backgroundImage->look.color = color;
    // Otherwise the second colour of an earlier gradient would stay.
    backgroundImage->look.secondColor.reset();
}

void HittableTarget::ShowGradient(const Gradient& gradient) {
    if (!backgroundImage)
        return;
    backgroundImage->look.color = gradient.from;
    backgroundImage->look.secondColor = gradient.to;
}

void HittableTarget::SetTimeAvaliable(float time) {
    timeAvaliable_ = time;
    timeLeft_ = time;
    ShowTime();
}

void HittableTarget::ShowTime() {
    if (!timerImage)
        return;
    Show(timerBackdrop, timeAvaliable_ > 0);
    // With 0.75 s left of 3 s the length is 0.25. An overrun stays at 0, and without a given time
    // there is no division.
    timerImage->look.length = timeAvaliable_ > 0 ? std::max(0.f, timeLeft_ / timeAvaliable_) : 0;
}

void HittableTarget::OnFrame() {
    ForgetHandsThatLeft();
    if (timerObject) {
        timeLeft_ -= Now().frameSeconds();
        ShowTime();
    }
    // A click goes past isActive_ and the resting hands, and listeners get an empty collider with
    // it.
    if (WentDown(PointerButton::Left) && collider_
        && collider_->Contains(Camera::Main()->ToWorld(PointerPosition())))
        HandleTargetHit({});
}

void HittableTarget::ScaleToRadius(float radius) {
    // Multiplies the present scale, so calls add up: from 1, a radius of 0.2 gives 0.4, and a
    // second call 0.16.
    transform().SetLocalScale(transform().localScale() * 2.0f * radius);
}

void HittableTarget::ScaleCollider(float factor) {
    CircleCollider& circle = *object().Find<CircleCollider>();
    // The first call keeps the original radius, so factors don't build on each other: 0.5 and then
    // 2 ends at twice the original. The object must have a CircleCollider.
    if (!colliderRadius_)
        colliderRadius_ = circle.radius();
    if (const float radius = *colliderRadius_ * factor; circle.radius() != radius)
        circle.SetRadius(radius); // which makes its form anew
}

void HittableTarget::SetTextLabel(int number) {
    Show(bullseye, false);
    Show(numberRing, number < 10);
    // 7 stands in the ring at size 1; 42 gets 0.7 and 120 gets 0.5, both without the ring and on
    // an enlarged label.
    textLabel->style.size = number < 10 ? 1 : number < 100 ? 0.7f : 0.5f;
    textLabel->transform().SetLocalScale(glm::vec3(number < 10 ? 1 : 1.45f)); // the room of the ring
    textLabel->text = std::to_string(number);
}

int HittableTarget::TargetId() const {
    const std::string text = textLabel ? textLabel->text : "";
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number: "12" gives 12, while "12a", an empty text or one too large
    // for an int gives 0.
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

// Of all that may touch it in one step, only the first counts.
void HittableTarget::HandleTouch(const Ref<Collider>& other) {
    // Whoever touches it this early counts as resting, so that spikes ignore that hand even after
    // they become active.
    if (Now().realSeconds() - timeStart_ < harmlessSeconds)
        restingHands_.push_back(other);
    if (state_ == State::Avoid && IsResting(other))
        return;
    // Reads and clears the flag in one step, so a second touch finds it false, as does one during
    // the harmless time or after removal.
    if (std::exchange(isActive_, false))
        HandleTargetHit(other);
}

// A hand that hits only while it moves may have come in too slowly, or have been there before. Whoever draws
// it back from spikes is spared.
void HittableTarget::HandleStay(const Ref<Collider>& other) {
    const Ref<StrikingHand> hand = other->object().Find<StrikingHand>();
    // Colliders without a StrikingHand can hit only on entering.
    if (hand && hand->IsStriking() && state_ != State::Avoid)
        HandleTouch(other);
}

void HittableTarget::HandleTargetHit(const Ref<Collider>& other) { targetHitObserver.Raise(object(), other); }

// A player who hits one sees something better than how it shrinks.
void HittableTarget::RemoveTarget(TargetDisappearReason reason) {
    CancelCalls();
    isActive_ = false;
    // The demo players pass over disabled targets, so they no longer reach for one that is
    // shrinking.
    SetEnabled(false);
    if (reason == TargetDisappearReason::Hit || secondsToShrink <= 0)
        return object().Destroy();
    // The object stays until it has shrunk, and nothing should touch it meanwhile.
    if (collider_)
        collider_->SetEnabled(false);
    Animate(LocalScaleOf(object()), glm::vec3(0), {.seconds = secondsToShrink, .easing = Easing::InCubic});
    object().DestroyAfter(secondsToShrink);
}

void RemoveTargets(std::vector<Ref<HittableTarget>>& targets, TargetDisappearReason reason) {
    for (const Ref<HittableTarget>& target : targets)
        target->RemoveTarget(reason);
    // The objects are destroyed or about to be, so the caller's list must not keep them.
    targets.clear();
}
