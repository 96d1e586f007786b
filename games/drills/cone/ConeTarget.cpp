/*
 * Runs one cone from its appearance to its exit. A collider that enters or a click raises
 * targetHitObserver, while OnFrame counts the time down and starts the blinking. The cone does not
 * remove itself, neither when hit nor when its time is up: that takes a call of RemoveTarget,
 * which also picks the way it leaves.
 */
#include "games/drills/cone/ConeTarget.h"

#include "engine/input/Pointer.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/components/SpriteRenderer.h"

namespace ConeKnockout {

constexpr float blinkSeconds = 0.1f;
constexpr float leavingSeconds = 1;
constexpr float tumbleWay = 0.7f;
constexpr float tumbleDegrees = 100;

void ConeTarget::OnCreated() {
    object().Find<Collider>()->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) {
        if (!isActive_)
            return;
        // Cleared before the event is raised, so that a second collider, or one that enters while
        // listeners are still at work, does not count as another hit.
        isActive_ = false;
        targetHitObserver.Raise(object(), other);
    });
}

void ConeTarget::OnFrame() {
    timeLeft -= Now().frameSeconds();
    // True on every frame from here on; BlinkerStart does nothing while a blinker exists.
    if (isActive_ && timeLeft < blinkThreshold)
        BlinkerStart();
    const bool isClicked = WentDown(PointerButton::Left)
        && object().Find<Collider>()->Contains(Camera::Main()->ToWorld(PointerPosition()));
    if (isClicked)
        targetHitObserver.Raise(object(), {});
}

void ConeTarget::BlinkerStart() {
    if (!blinker_ && coneImage)
        blinker_ = Animate(AlphaOf(*coneImage), 0,
            {.seconds = blinkSeconds,
                .easing = Easing::Linear,
                .loops = TweenOptions::endless,
                .loop = Loop::BackAndForth});
}

void ConeTarget::BlinkerStop() {
    if (!blinker_)
        return;
    blinker_->Kill();
    blinker_.reset();
    // The tween may be stopped at any alpha, and the cone must be visible while it leaves. There
    // is an image here, as without one no blinker is made.
    coneImage->color.alpha = 1;
}

void ConeTarget::RemoveTarget(TargetDisappearReason reason) {
    isActive_ = false;
    SetEnabled(false); // what is on its way out takes no clicks
    BlinkerStop();
    if (reason == TargetDisappearReason::Dismiss) {
        object().Destroy();
        return;
    }
    if (reason == TargetDisappearReason::Hit)
        Tumble();
    else
        Animate(
            LocalScaleOf(object()), glm::vec3(0), {.seconds = leavingSeconds, .easing = Easing::OutCubic});
    // As long as the animations above, so the object outlives them.
    object().DestroyAfter(leavingSeconds);
}

// Out of the picture.
void ConeTarget::Tumble() {
    const float outwards = position == Position::Left ? -1 : 1;
    if (shadow)
        shadow->SetActive(false);
    // The way is a change from where the cone stands, while the angle below is a goal. A left cone
    // moves by -0.7 and turns to 100 degrees, a right one by 0.7 and to -100.
    Animate(PositionOf(object()), {outwards * tumbleWay, 0, 0},
        {.seconds = leavingSeconds, .easing = Easing::OutCubic, .to = TweenTo::Change});
    Animate(LocalAngleOf(object()), -outwards * tumbleDegrees,
        {.seconds = leavingSeconds, .easing = Easing::OutCubic});
}

} // namespace ConeKnockout
