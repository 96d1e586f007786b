/*
 * Owns a small set of audio sources on one object that is kept through scene loads. They are made
 * together at the first request for any of them and then handed out by index: 0 for music, 1 and 2
 * for effects.
 */
#include "games/rhythm/audio/NativeAudioManager.h"

#include "engine/core/World.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

namespace Rhythm {

NativeAudioManager& NativeAudioManager::Current() {
    return World::Current().services.Get<NativeAudioManager>();
}

void NativeAudioManager::InitializeIfNeeded() {
    // Asking for one source creates them all, ahead of the first sound.
    if (ShouldUseNativeAudio())
        SourceAt(backgroundMusicSourceIndex);
}

AudioSource& NativeAudioManager::SourceAt(std::size_t index) {
    if (sources_.empty()) {
        SceneObject& object = ActiveScene().Add("NativeAudio");
        World::Current().scenes.KeepThroughLoads(object);
        // The last effect index is also the highest, so 0 to 2 gives three sources.
        for (std::size_t i = 0; i <= allSoundEffectAudioSourceIndexes.back(); ++i)
            sources_.push_back(object.Add<AudioSource>());
    }
    return *sources_.at(index);
}

void NativeAudioManager::AdvanceSoundEffectAudioSourceIndex() {
    nextSoundEffectAudioSourceIndex = nextSoundEffectAudioSourceIndex == 1 ? 2 : 1;
}

AudioSource& NativeAudioManager::GetAnySoundEffectAudioSource() {
    // Advances before choosing: from the initial 1, the first sound goes to source 2, the second
    // to 1, the third to 2 again.
    AdvanceSoundEffectAudioSourceIndex();
    return SourceAt(nextSoundEffectAudioSourceIndex);
}

std::vector<Ref<AudioSource>> NativeAudioManager::GetAllSoundEffectAudioSource() {
    std::vector<Ref<AudioSource>> sources;
    for (const std::size_t index : allSoundEffectAudioSourceIndexes)
        sources.push_back(SourceAt(index));
    return sources;
}

} // namespace Rhythm
