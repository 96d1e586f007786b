/*
 * Starts an endless tween of the group's opacity and keeps it in sequence_, so that OnDestroyed
 * can rewind it.
 */
#include "games/rhythm/ui/BlinkingAnimation.h"

#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"

namespace Rhythm {

void BlinkingAnimation::OnCreated() {
    GroupOpacity& group = *object().Find<GroupOpacity>();
    // Comes first because the tween starts from the present opacity. With the defaults, 1 to 0.2
    // and back takes 2 seconds.
    group.alpha = startAlpha;
    sequence_ = Animate(PropertyOf(group, &GroupOpacity::alpha), endAlpha,
        {.seconds = duration,
            .easing = Easing::Linear,
            .loops = TweenOptions::endless,
            .loop = Loop::BackAndForth});
}

} // namespace Rhythm
