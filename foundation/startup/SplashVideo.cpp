/*
 * Waits, then sets the trigger "FadeOut"; the end of that clip calls OnFadeOutComplete, which
 * loads the next scene.
 */
#include "foundation/startup/SplashVideo.h"

#include "engine/async/Waits.h"
#include "engine/core/World.h"
#include "engine/motion/Animator.h"

void SplashVideo::OnStart() { Forget(FadeOutLater()); }

Task<void> SplashVideo::FadeOutLater() {
    // The wait counts from the end of the first frame.
    co_await EndOfFrame();
    co_await Delay(waitSeconds);
    animator->SetTrigger("FadeOut");
}

void SplashVideo::OnFadeOutComplete() {
    Forget(World::Current().scenes.Load("InitialScene", LoadMode::Single));
}
