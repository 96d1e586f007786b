/*
 * Takes a song from loading to its end: SetMusicInfo begins the load, StartPlayingWhenReady waits
 * for the clip, and a check in each frame raises AudioEnded. Loading and waiting run as tasks with
 * a Lifetime each. The source is looked up anew at each use, so it follows the native audio
 * switch.
 */
#include "games/rhythm/audio/MusicController.h"

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "games/rhythm/audio/GameTimeController.h"
#include "games/rhythm/audio/NativeAudioManager.h"
#include "games/rhythm/beatmap/MusicInfo.h"

namespace Rhythm {

AudioSource& MusicController::source() const {
    NativeAudioManager& native = NativeAudioManager::Current();
    return native.ShouldUseNativeAudio() ? native.GetBackgroundMusicAudioSource() : *audioSource;
}

void MusicController::SetMusicInfo(MusicInfoPtr info) {
    // An equal song keeps the clip that is loaded or still loading; two null infos count as equal,
    // too.
    const bool isSameSong = info == musicInfo_ || (info && musicInfo_ && info->Equals(*musicInfo_));
    musicInfo_ = std::move(info);
    if (!isSameSong)
        LoadMusic();
}

void MusicController::LoadMusic() {
    loading_ = Lifetime();
    // Until the new clip arrives IsAudioClipReady is false, so a pending start waits for the new
    // song instead of playing the old one.
    audioClip_.reset();
    if (musicInfo_)
        Forget(LoadAudioClip(musicInfo_, loading_));
}

Task<void> MusicController::LoadAudioClip(MusicInfoPtr info, CancellationToken) {
    audioClip_ = co_await info->GetMusic();
    source().SetClip(audioClip_);
}

void MusicController::StartPlayingWhenReady() {
    starting_ = Lifetime();
    Forget(WaitAndStart(starting_));
}

Task<void> MusicController::WaitAndStart(CancellationToken) {
    while (!IsAudioClipReady())
        co_await NextFrame();
    StartPlaying();
}

// Needs a song and a timeController. The source is stopped first and then set to the start offset,
// so a restart does not go on from where it was.
void MusicController::StartPlaying() {
    AudioSource& music = source();
    music.Stop();
    music.SetVolume(musicInfo_->musicVolume);
    music.SetTime(timeController->musicStartPlayOffsetInSeconds);
    music.Play();
    state_ = State::Playing;
}

void MusicController::Stop() {
    // Otherwise a start still waiting for its clip would set the music going after the stop.
    starting_.End();
    source().Stop();
    state_ = State::Idle;
}

void MusicController::Pause() {
    source().Pause();
    state_ = State::Paused;
}

float MusicController::CurrentMusicDuration() const { return audioClip_ ? float(audioClip_->length()) : 0; }

void MusicController::OnDestroyed() {
    // A native source is kept when scenes change, so its music would play on without this.
    if (audioSource)
        source().SetClip({}); // which stops it
}

// A native player does not tell of its end, so one has to go by its time.
bool MusicController::HasMusicEnded() const {
    const bool isNative = NativeAudioManager::Current().ShouldUseNativeAudio();
    // For a native clip of 4 seconds the end counts as reached once the time is past 3.8.
    return !source().IsPlaying()
        || (isNative && CurrentPlayTime() > audioClip_->length() - timeThresholdForNativeSourceToDetectEnd);
}

void MusicController::CheckAudioEnd() {
    // Pausing and stopping silence the source as well, but they leave the Playing state and so do
    // not pass for an end.
    if (!IsPlaying() || !audioClip_ || !HasMusicEnded())
        return;
    Log(LogLevel::Line, "Detected Music Ending.");
    AudioEnded.Raise();
    // Leaving Playing keeps the next frame from raising the event again.
    state_ = State::Idle;
}

} // namespace Rhythm
