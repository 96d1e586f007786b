/*
 * Plays the effect that closes a set-up: animation, sound, flash and shockwave start together,
 * then the task waits for animationDuration, so a caller awaiting Play resumes afterwards.
 */
#include "games/rhythm/setup/SetupReadyEffectController.h"

#include "engine/async/Waits.h"
#include "engine/render/Color.h"
#include "engine/render/ScreenEffects.h"
#include "engine/scene/SceneObject.h"

namespace Rhythm {

static constexpr float flashSeconds = 0.5f;

Task<void> SetupReadyEffectController::Play() {
    // Comes first, so that the object is active when the trigger and sound start.
    object().SetActive(true);
    animator->SetTrigger(playTrigger);
    audioSource->PlayOnce(audioClip);
    ScreenEffects::Current().Flash(white, flashSeconds);
    ScreenEffects::Current().Shockwave();
    co_await Delay(animationDuration);
}

} // namespace Rhythm
