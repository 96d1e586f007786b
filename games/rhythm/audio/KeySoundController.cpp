#include "games/rhythm/audio/KeySoundController.h"

#include "games/rhythm/audio/NativeAudioManager.h"

namespace Rhythm {

void KeySoundController::SetupAudioSource() {
    audioSource->SetVolume(volume);
    NativeAudioManager& native = NativeAudioManager::Current();
    if (native.ShouldUseNativeAudio())
        for (const Ref<AudioSource>& source : native.GetAllSoundEffectAudioSource())
            source->SetVolume(volume);
}

void KeySoundController::PlayKeySound() {
    NativeAudioManager& native = NativeAudioManager::Current();
    if (native.ShouldUseNativeAudio())
        native.GetAnySoundEffectAudioSource().PlayOnce(keySound);
    else
        audioSource->Play();
}

} // namespace Rhythm
