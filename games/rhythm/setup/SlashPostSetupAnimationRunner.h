/*
 * Triggers the camera's zoom and the video frame's exit together, then waits for a set time.
 */
#pragma once

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/ui/AnimationRunner.h"

#include <string>

namespace Rhythm {

// The camera's picture makes way for the lanes.
class SlashPostSetupAnimationRunner : public AnimationRunner {
public:
    // Set by the scene
    Ref<Animator> mainCameraAnimator;
    std::string mainCameraZoomOutTriggerName;
    Ref<Animator> videoFrameAnimator;
    std::string videoFrameExitTriggerName;
    // In seconds. Run doesn't ask the animators when they finish, so this has to cover the longer
    // of the two animations.
    float durationOfRun = 0;

    Task<void> Run() override {
        mainCameraAnimator->SetTrigger(mainCameraZoomOutTriggerName);
        videoFrameAnimator->SetTrigger(videoFrameExitTriggerName);
        return Delay(durationOfRun);
    }
};

} // namespace Rhythm
