/*
 * Fades a cover in before a scene change and out after it.
 */
#include "games/rhythm/app/SceneTransitionController.h"

#include "engine/scene/SceneObject.h"
#include "games/rhythm/ui/AnimationUtils.h"

namespace Rhythm {

void SceneTransitionController::OnStart() {
    cover->object().SetActive(true);
    if (shouldAutoPlayEnterAnimation)
        Forget(HideCover(true));
}

Task<void> SceneTransitionController::ShowCover(bool animate) {
    // Without animation the fade gets a duration of 0.
    return AnimationUtils::FadeIn(*cover, animate ? exitAnimationDuration : 0);
}

Task<void> SceneTransitionController::HideCover(bool animate) {
    // Starts from full cover, whatever alpha an earlier fade left.
    cover->alpha = 1;
    return AnimationUtils::FadeOut(cover, animate ? enterAnimationDuration : 0);
}

} // namespace Rhythm
