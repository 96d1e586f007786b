#include "games/drills/targets/HittableTarget.h"

#include "engine/core/Time.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Look.h"

#include <charconv>

void HittableTarget::OnCreated() {
    if (timerObject) {
        timeStart_ = Now().realSeconds();
        ShowTime();
    }
    collider_ = object().Find<Collider>();
    collider_->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) { HandleTouch(other); });
    SetState(state_);
}

void HittableTarget::SetState(State state) {
    state_ = state;
    switch (state) {
    case State::Disabled:
        return ShowColor(white);
    case State::Normal:
        return ShowColor(normalColor);
    case State::Bonus:
        bonusImage->SetActive(true);
        return ShowGradient(bonusGradient);
    case State::Distance:
        if (!distanceBonusEffect)
            return ShowGradient(distanceGradient);
        specialBackground->picture = distanceBonusEffect;
        return specialBackground->SetEnabled(true);
    case State::Avoid:
        crossImage->SetActive(true);
        BeHarmlessAtFirst();
        return ShowColor(avoidColor);
    case State::TwoPlayer1P:
        return ShowGradient(twoPlayer1PGradient);
    case State::TwoPlayer2P:
        textLabel->paint.color = white;
        return ShowGradient(twoPlayer2PGradient);
    case State::TwoPlayerBonus:
        bullseye->SetActive(false);
        twoPlayerBonusImage->SetActive(true);
        return ShowColor(twoPlayerBonusColor);
    }
    throw std::logic_error("Need to explicitly handle all states in set state!");
}

void HittableTarget::BeHarmlessAtFirst() {
    isActive_ = false;
    CallAfter(harmlessSeconds, [this] { isActive_ = true; });
}

void HittableTarget::ShowColor(const Color& color) {
    backgroundImage->look.color = color;
    backgroundImage->look.secondColor.reset();
}

void HittableTarget::ShowGradient(const Gradient& gradient) {
    backgroundImage->look.color = gradient.from;
    backgroundImage->look.secondColor = gradient.to;
}

void HittableTarget::SetTimeAvaliable(float time) {
    timeAvaliable_ = time;
    timeLeft_ = time;
    ShowTime();
}

void HittableTarget::ShowTime() {
    if (!timerObject)
        return;
    timerObject->SetActive(timeAvaliable_ > 0);
    if (timeAvaliable_ > 0)
        timerImage->look.length = std::max(0.f, timeLeft_ / timeAvaliable_);
}

void HittableTarget::OnFrame() {
    timeLeft_ -= Now().frameSeconds();
    ShowTime();
    if (WentDown(PointerButton::Left) && collider_->Contains(Camera::Main()->ToWorld(PointerPosition())))
        HandleTargetHit({});
}

void HittableTarget::ScaleToRadius(float radius) {
    transform().SetLocalScale(transform().localScale() * 2.0f * radius);
}

void HittableTarget::SetTextLabel(int number) {
    bullseye->SetActive(false);
    numberRing->SetActive(number < 10);
    textLabel->style.size = number < 10 ? 1 : number < 100 ? 0.7f : 0.5f;
    textLabel->transform().SetLocalScale(glm::vec3(number < 10 ? 1 : 1.45f)); // the room of the ring
    textLabel->text = std::to_string(number);
}

int HittableTarget::TargetId() const {
    const std::string& text = textLabel->text;
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

// Of all that may touch it in one step, only the first counts.
void HittableTarget::HandleTouch(const Ref<Collider>& other) {
    if (std::exchange(isActive_, false))
        HandleTargetHit(other);
}

void HittableTarget::HandleTargetHit(const Ref<Collider>& other) { targetHitObserver.Raise(object(), other); }

// A player who hits one sees something better than how it shrinks.
void HittableTarget::RemoveTarget(TargetDisappearReason reason) {
    CancelCalls();
    isActive_ = false;
    SetEnabled(false);
    if (reason == TargetDisappearReason::Hit)
        return object().Destroy();
    collider_->SetEnabled(false);
    Animate(
        LocalScaleOf(object()), glm::vec3(0), {.seconds = Look::targetOutSeconds, .easing = Easing::InCubic});
    object().DestroyAfter(Look::targetOutSeconds);
}

void RemoveTargets(std::vector<Ref<HittableTarget>>& targets, TargetDisappearReason reason) {
    for (const Ref<HittableTarget>& target : targets)
        target->RemoveTarget(reason);
    targets.clear();
}
