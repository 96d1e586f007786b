/*
 * Fades the credits page in and out by moving the alpha of one group between 0 and 1, and returns
 * a task that the page awaits before it goes on.
 */
#pragma once

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "games/rhythm/ui/AnimationController.h"

#include <vector>

namespace Rhythm {

class CreditsAnimationController : public AnimationController {
public:
    Ref<GroupOpacity> allUICanvasGroup; // set by the scene

    Task<void> TransitFromHiddenToCredits(bool instantly) { return Fade(0, 1, instantly); }
    Task<void> TransitFromCreditsToHidden(bool instantly) { return Fade(1, 0, instantly); }

protected:
    std::vector<Ref<SceneObject>> GetObjectsForInitPositionRegistration() const override { return {}; }

private:
    // Gives the starting alpha itself, so a fade does not depend on where the last one ended.
    Task<void> Fade(float from, float to, bool instantly) {
        AnimateAlphaFrom(*allUICanvasGroup, from, to, {instantly, defaultAnimationDuration});
        return Delay(defaultAnimationDuration);
    }
};

} // namespace Rhythm
