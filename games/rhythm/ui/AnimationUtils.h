#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"

#include <functional>
#include <string>

namespace Rhythm {

// Small animations that several pages share. Whoever awaits one ends quietly if it is replaced.
namespace AnimationUtils {

constexpr float defaultAnimationDuration = 0.5f;
constexpr float defaultFastAnimationDuration = 0.3f;

void KillTweens(const SceneObject& object);

// From the present opacity, in place of whatever tween the group's object has.
Task<void> Fade(GroupOpacity& group, float alpha, float seconds);
Task<void> FadeIn(GroupOpacity& group, float seconds);      // shows its object, from transparent
Task<void> FadeOut(Ref<GroupOpacity> group, float seconds); // then hides its object
Task<void> FlashCover(GroupOpacity& cover, float seconds);  // opaque at once, then FadeOut

Task<void> DOTextInt(
    Label& text, int initialValue, int finalValue, float duration, std::function<std::string(int)> convertor);

// Either part may be missing.
Task<void> ShowHintMessage(Ref<Label> text, Ref<GroupOpacity> background, bool instantly, float aDuration);
Task<void> HideHintMessage(Ref<Label> text, Ref<GroupOpacity> background, bool instantly, float aDuration);

Task<void> SwipeAnimation(SceneObject& object); // unfolds it sideways, and rewinds its other tweens

} // namespace AnimationUtils

} // namespace Rhythm
