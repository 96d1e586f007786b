#include "games/rhythm/audio/BackgroundMusicController.h"

namespace Rhythm {

void BackgroundMusicController::StartRunning() {
    isRunning_ = true;
    PlayCurClipIfRunning();
}

Task<void> BackgroundMusicController::StopRunning(bool instantly, float duration) {
    isRunning_ = false;
    if (instantly)
        audioSource->Stop();
    else
        co_await Outcome(FadeOut(duration)); // a new start may cut it short
}

void BackgroundMusicController::SwitchToMusic(std::shared_ptr<AudioClip> clip, float startTime) {
    curClip = std::move(clip);
    curClipStartTime = startTime;
    PlayCurClipIfRunning();
}

void BackgroundMusicController::PlayCurClipIfRunning() {
    if (!isRunning_)
        return;
    isAutoFadingOut_ = false;
    audioSource->Stop();
    audioSource->SetVolume(0); // cancels a fade-out, and the loop that waits for it
    audioSource->SetClip(curClip);
    audioSource->SetTime(curClipStartTime);
    Forget(audioSource->FadeTo(musicVolume, musicFadeInDuration));
    audioSource->Play();
}

void BackgroundMusicController::OnFrame() {
    if (!isRunning_ || isAutoFadingOut_ || !curClip || !curClip->IsReady())
        return;
    if (audioSource->time() + musicFadeInDuration > curClip->length())
        Forget(FadeOutAndLoop());
}

Task<void> BackgroundMusicController::FadeOutAndLoop() {
    isAutoFadingOut_ = true;
    co_await FadeOut(musicFadeOutDuration);
    isAutoFadingOut_ = false;
    if (autoLooping)
        PlayCurClipIfRunning();
}

} // namespace Rhythm
