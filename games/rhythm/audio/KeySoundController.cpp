/*
 * Plays the key sound on its own source or on the native ones, as the manager's switch stands at
 * each click.
 */
#include "games/rhythm/audio/KeySoundController.h"

#include "engine/audio/AudioMixer.h"
#include "games/rhythm/audio/NativeAudioManager.h"

namespace Rhythm {

void KeySoundController::SetupAudioSource() {
    audioSource->SetVolume(volume);
    NativeAudioManager& native = NativeAudioManager::Current();
    if (native.ShouldUseNativeAudio())
        for (const Ref<AudioSource>& source : native.GetAllSoundEffectAudioSource())
            source->SetVolume(volume);
}

void KeySoundController::PlayKeySound(double secondsLeft) {
    NativeAudioManager& native = NativeAudioManager::Current();
    const bool isNative = native.ShouldUseNativeAudio();
    AudioSource& source = isNative ? native.GetAnySoundEffectAudioSource() : *audioSource;
    // LoadKeySound fills only audioSource, so a native source gets its clip here.
    if (isNative)
        source.SetClip(keySound);
    // PlayAt takes a time on the mixer's clock, so the remaining seconds are added to its present
    // time.
    if (secondsLeft > 0)
        source.PlayAt(Mixer().seconds() + secondsLeft);
    else
        source.Play();
}

} // namespace Rhythm
