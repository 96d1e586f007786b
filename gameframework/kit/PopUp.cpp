/*
 * Shows itself, rises by 0.3 from wherever it was put, and destroys its object after two seconds.
 */
#include "gameframework/kit/PopUp.h"

#include "engine/motion/Tween.h"

void PopUp::OnStart() {
    Show();
    Animate(LocalPositionOf(object()), {0, 0.3f, 0},
        {.seconds = 2, .easing = Easing::OutCubic, .to = TweenTo::Change, .whenDone = [this] {
             object().Destroy();
         }});
}
