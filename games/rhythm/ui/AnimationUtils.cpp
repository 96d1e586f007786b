/*
 * Builds fades, a counting label and a sideways unfolding from engine tweens, and returns each as
 * a task to wait for. FadeIn, FadeOut and FlashCover switch the object on or off around Fade,
 * which first kills the object's tweens so that an older one can't go on writing the same opacity.
 * Hints take another path: FadeHint starts both parts at once and ends by the clock, not by a
 * tween.
 */
#include "games/rhythm/ui/AnimationUtils.h"

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"

#include <functional>
#include <memory>
#include <string>

namespace Rhythm {

namespace AnimationUtils {

void KillTweens(const SceneObject& object) {
    for (const std::shared_ptr<Tween>& tween : TweensOf(object))
        tween->Kill();
}

Task<void> Fade(GroupOpacity& group, float alpha, float seconds) {
    KillTweens(group.object());
    return Animate(PropertyOf(group, &GroupOpacity::alpha), alpha, {.seconds = seconds})->Finished();
}

Task<void> FadeIn(GroupOpacity& group, float seconds) {
    group.object().SetActive(true);
    // Fade starts from the present opacity, so without this a group that is already opaque would
    // show no change.
    group.alpha = 0;
    return Fade(group, 1, seconds);
}

// Takes the Ref by value because the coroutine uses it again after the wait, when the caller's own
// variable may be gone.
Task<void> FadeOut(Ref<GroupOpacity> group, float seconds) {
    co_await Fade(*group, 0, seconds);
    group->object().SetActive(false);
}

Task<void> FlashCover(GroupOpacity& cover, float seconds) {
    cover.object().SetActive(true);
    cover.alpha = 1;
    return FadeOut(cover, seconds);
}

Task<void> DOTextInt(Label& text, int initialValue, int finalValue, float duration,
    std::function<std::string(int)> convertor) {
    // The getter gives initialValue whatever the label shows, so the count starts there. The
    // setter rounds to the nearest whole number: 2.6 reaches convertor as 3.
    const Property<float> count = PropertyOf(
        text, [initialValue] { return float(initialValue); },
        [&text, convertor](float value) { text.SetText(convertor(int(std::lround(value)))); });
    return Animate(count, float(finalValue), {.seconds = duration})->Finished();
}

static Task<void> FadeHint(Ref<Label> text, Ref<GroupOpacity> background, float alpha, float seconds) {
    if (text) {
        KillTweens(text->object());
        Animate(AlphaOf(*text), alpha, {.seconds = seconds});
    }
    if (background)
        Forget(Fade(*background, alpha, seconds));
    // Either part may be missing, so there may be no tween to wait for; the delay stands for both.
    // With 0 seconds nothing is awaited.
    if (seconds > 0)
        co_await Delay(seconds);
}

static void SetHintActive(const Ref<Label>& text, const Ref<GroupOpacity>& background, bool isActive) {
    if (text)
        text->object().SetActive(isActive);
    if (background)
        background->object().SetActive(isActive);
}

Task<void> ShowHintMessage(Ref<Label> text, Ref<GroupOpacity> background, bool instantly, float aDuration) {
    SetHintActive(text, background, true);
    return FadeHint(text, background, 1, instantly ? 0 : aDuration);
}

Task<void> HideHintMessage(Ref<Label> text, Ref<GroupOpacity> background, bool instantly, float aDuration) {
    co_await FadeHint(text, background, 0, instantly ? 0 : aDuration);
    SetHintActive(text, background, false);
}

Task<void> SwipeAnimation(SceneObject& object) {
    for (const std::shared_ptr<Tween>& tween : TweensOf(object))
        tween->Rewind();
    const Property<float> width = PartOf(LocalScaleOf(object), 0);
    // Set after the rewinding, so that a tween of the same scale can't undo it. Only x is touched,
    // the height stays.
    width.set(0);
    return Animate(width, 1, {.seconds = defaultAnimationDuration})->Finished();
}

} // namespace AnimationUtils

} // namespace Rhythm
