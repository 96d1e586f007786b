/*
 * Fades the two groups of the welcome page, its center and its controls, out together when the
 * credits open and in again when they close.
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

// Fades the welcome page down to its background, before which the credits are read.
class WelcomePageAnimationController : public AnimationController {
public:
    // Set by the scene
    Ref<GroupOpacity> centerCanvasGroup;
    Ref<GroupOpacity> controlsCanvasGroup;

    Task<void> TransitFromWelcomeToCreditsBackground(bool instantly) { return Fade(1, 0, instantly); }
    Task<void> TransitFromCreditsBackgroundToWelcome(bool instantly) { return Fade(0, 1, instantly); }

protected:
    std::vector<Ref<SceneObject>> GetObjectsForInitPositionRegistration() const override { return {}; }

private:
    // Both groups get the same start, end and duration, so a single wait of that length serves for
    // both. The start is given, 1 on the way out and 0 on the way back, and not taken from what
    // the groups show at the moment.
    Task<void> Fade(float from, float to, bool instantly) {
        AnimateAlphaFrom(*controlsCanvasGroup, from, to, {instantly, defaultAnimationDuration});
        AnimateAlphaFrom(*centerCanvasGroup, from, to, {instantly, defaultAnimationDuration});
        return Delay(defaultAnimationDuration);
    }
};

} // namespace Rhythm
