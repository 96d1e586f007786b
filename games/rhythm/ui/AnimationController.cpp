/*
 * Moves, turns and fades page elements with tweens. OnStart records the transform of each
 * registered object, and the InitState methods measure their offsets from that record, not from
 * where the object stands at the moment. The other methods go to the value they are given. Each
 * turns its Timing into tween options through OptionsOf.
 */
#include "games/rhythm/ui/AnimationController.h"

#include "engine/core/Log.h"
#include "engine/core/Rotation.h"
#include "engine/motion/Property.h"

#include <stdexcept>

namespace Rhythm {

using TweenPtr = AnimationController::TweenPtr;

// The ease in the timing wins, then the one passed by the caller, then OutQuadratic. An instant
// timing drops delay and ease as well.
static TweenOptions OptionsOf(const AnimationController::Timing& timing, Easing ease = Easing::OutQuadratic) {
    if (timing.instantly)
        return {.seconds = 0};
    return {.seconds = timing.duration, .easing = timing.ease.value_or(ease), .delay = timing.delay};
}

// Takes world and local values, though the animations here read only localPosition and
// localEulerAngles.
void TransformData::LoadFromTransform(const Transform& transform) {
    position = transform.position();
    eulerAngles = DegreesOf(transform.rotation());
    localPosition = transform.localPosition();
    localScale = transform.localScale();
    localEulerAngles = DegreesOf(transform.localRotation());
}

void AnimationController::OnStart() {
    UpdateAllInitTransform();
    // Set after the recording and before OnInitialized, so that a derived class can already
    // animate from there.
    isInitialised_ = true;
    OnInitialized();
}

// A further call overwrites the records, so an object that is displaced at that moment gets its
// displaced place as its new home.
void AnimationController::UpdateAllInitTransform() {
    for (const Ref<SceneObject>& registered : GetObjectsForInitPositionRegistration())
        initTransformByInstanceId_[registered->id()].LoadFromTransform(registered->transform());
}

static bool IsKnown(AnimationDirection direction) {
    return direction == AnimationDirection::From || direction == AnimationDirection::To;
}

bool AnimationController::WarnUnlessInitialised() const {
    if (!isInitialised_)
        Log(LogLevel::Warning, "The method is called without initialisation.");
    return isInitialised_;
}

// With home at x 100 and an offset of 50, From runs from 150 to 100 and To from 100 to 150.
// Returns null before the start, so callers have to check the result.
TweenPtr AnimationController::AnimateLocalMoveWithInitState(
    SceneObject& object, AnimationDirection direction, glm::vec3 offset, Timing timing) {
    if (!WarnUnlessInitialised())
        return nullptr;
    if (!IsKnown(direction))
        throw std::out_of_range("direction");
    const glm::vec3 home = initTransformByInstanceId_.at(object.id()).localPosition;
    const bool leaves = direction == AnimationDirection::To;
    // The object jumps to its starting place at once, even when the tween itself has a delay.
    object.transform().SetLocalPosition(leaves ? home : home + offset);
    return Animate(LocalPositionOf(object), leaves ? home + offset : home, OptionsOf(timing, defaultEase));
}

TweenPtr AnimationController::AnimateEulerAngleFromInitState(
    SceneObject& object, AnimationDirection direction, glm::vec3 offset, Timing timing) {
    if (!WarnUnlessInitialised())
        return nullptr;
    // An unknown direction gives null here, while the move above throws.
    if (!IsKnown(direction))
        return nullptr;
    const glm::vec3 home = initTransformByInstanceId_.at(object.id()).localEulerAngles;
    const bool leaves = direction == AnimationDirection::To;
    object.transform().SetLocalRotation(RotationFromDegrees(leaves ? home : home + offset));
    // The offset is added in degrees, but the tween runs between two rotations, not through the
    // angles.
    return Animate(LocalRotationOf(object), RotationFromDegrees(leaves ? home + offset : home),
        OptionsOf(timing, defaultEase));
}

TweenPtr AnimationController::AnimateToInitLocalPosition(SceneObject& object, Timing timing) {
    // There is no check for the start here: with nothing recorded yet, at() throws. The object is
    // not placed first, so it sets out from where it is.
    const glm::vec3 home = initTransformByInstanceId_.at(object.id()).localPosition;
    return Animate(LocalPositionOf(object), home, OptionsOf(timing, defaultEase));
}

TweenPtr AnimationController::AnimateAlpha(GroupOpacity& group, float value, Timing timing) {
    return Animate(PropertyOf(group, &GroupOpacity::alpha), value, OptionsOf(timing, defaultEase));
}

TweenPtr AnimationController::AnimateAlpha(Label& text, float value, Timing timing) {
    return Animate(AlphaOf(text), value, OptionsOf(timing, defaultEase));
}

TweenPtr AnimationController::AnimateAlphaFrom(
    GroupOpacity& group, float fromValue, float toValue, Timing timing) {
    // Applied at once, so the group already shows fromValue while a delay runs.
    group.alpha = fromValue;
    return AnimateAlpha(group, toValue, timing);
}

TweenPtr AnimationController::AnimateAlphaFrom(Label& text, float fromValue, float toValue, Timing timing) {
    text.color.alpha = fromValue;
    return AnimateAlpha(text, toValue, timing);
}

TweenPtr AnimationController::AnimateLocalMoveX(SceneObject& object, float value, Timing timing) {
    // Passes no ease, so OutQuadratic applies unless the timing names one. Only x is animated,
    // which leaves y to AnimateLocalMoveY.
    return Animate(PartOf(LocalPositionOf(object), 0), value, OptionsOf(timing));
}

TweenPtr AnimationController::AnimateLocalMoveY(SceneObject& object, float value, Timing timing) {
    return Animate(PartOf(LocalPositionOf(object), 1), value, OptionsOf(timing));
}

TweenPtr AnimationController::AnimateLocalMove(SceneObject& object, glm::vec3 value, Timing timing) {
    return Animate(LocalPositionOf(object), value, OptionsOf(timing));
}

} // namespace Rhythm
