/*
 * Keeps one clip going on audioSource, with a single tween, fade_, driving the volume. Starting,
 * switching and looping all go through PlayCurClipIfRunning, while OnFrame watches for the
 * approaching end and begins the fade-out that leads to the next round. While stopped, a switch
 * only stores the clip and its start time for the next StartRunning.
 */
#include "games/rhythm/audio/BackgroundMusicController.h"

#include "engine/core/Time.h"
#include "engine/motion/Property.h"

namespace Rhythm {

void BackgroundMusicController::StartRunning() {
    isRunning_ = true;
    PlayCurClipIfRunning();
}

Task<void> BackgroundMusicController::StopRunning(bool instantly, float duration) {
    // Cleared before the fade, so that OnFrame begins no fade-out of its own meanwhile.
    isRunning_ = false;
    if (instantly)
        audioSource->Stop();
    else
        co_await FadeOut(duration);
}

void BackgroundMusicController::SwitchToMusic(std::shared_ptr<AudioClip> clip, float startTime) {
    curClip = std::move(clip);
    curClipStartTime = startTime;
    PlayCurClipIfRunning();
}

void BackgroundMusicController::PlayCurClipIfRunning() {
    if (!isRunning_)
        return;
    // A loop whose fade is killed below does not get to clear this flag itself, and OnFrame would
    // then never loop again.
    isAutoFadingOut_ = false;
    EndFade(); // and the loop that may wait for it
    audioSource->Stop();
    audioSource->SetVolume(0);
    audioSource->SetClip(curClip);
    audioSource->SetTime(curClipStartTime);
    Forget(FadeTo(musicVolume, musicFadeInDuration));
    audioSource->Play();
}

Task<void> BackgroundMusicController::FadeOut(float duration) {
    co_await FadeTo(0, duration);
    audioSource->Stop();
}

Task<void> BackgroundMusicController::FadeTo(float volume, float seconds) {
    // Two tweens must not pull at the same volume.
    EndFade();
    fade_ = Animate(PropertyOf(*audioSource, &AudioSource::volume, &AudioSource::SetVolume), volume,
        {.seconds = seconds, .clock = Clock::Unscaled}); // as the music itself
    return fade_->Finished();
}

void BackgroundMusicController::EndFade() {
    if (fade_)
        fade_->Kill();
}

void BackgroundMusicController::OnFrame() {
    if (!isRunning_ || isAutoFadingOut_ || !curClip || !curClip->IsReady())
        return;
    // With a clip of 60 seconds and a fade-in of 2, the fade-out begins once the time has passed
    // 58.
    if (audioSource->time() + musicFadeInDuration > curClip->length())
        Forget(FadeOutAndLoop());
}

Task<void> BackgroundMusicController::FadeOutAndLoop() {
    isAutoFadingOut_ = true;
    const std::shared_ptr<AudioClip> clip = curClip;
    co_await FadeOut(musicFadeOutDuration);
    isAutoFadingOut_ = false;
    // The clip may have been replaced during the fade; then this loop does not restart it.
    if (autoLooping && curClip == clip)
        PlayCurClipIfRunning();
}

} // namespace Rhythm
