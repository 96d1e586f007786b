#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/scene/Ref.h"

#include <array>
#include <vector>

namespace Rhythm {

// The other way for the game's sound: a few sources that stay open while scenes change, like those of a
// platform's low-latency player. Here the engine's mixer is quick enough to serve them, too.
class NativeAudioManager {
public:
    static NativeAudioManager& Current();

    static constexpr std::size_t backgroundMusicSourceIndex = 0;
    static constexpr std::array<std::size_t, 2> allSoundEffectAudioSourceIndexes {1, 2};

    bool enabled = false; // the developer menu toggles it
    std::size_t nextSoundEffectAudioSourceIndex = 1;

    bool ShouldUseNativeAudio() const { return enabled; }
    void InitializeIfNeeded();

    AudioSource& GetBackgroundMusicAudioSource() { return SourceAt(backgroundMusicSourceIndex); }
    AudioSource& GetAnySoundEffectAudioSource(); // each in turn
    std::vector<Ref<AudioSource>> GetAllSoundEffectAudioSource();
    void AdvanceSoundEffectAudioSourceIndex();

private:
    AudioSource& SourceAt(std::size_t index);

    std::vector<Ref<AudioSource>> sources_;
};

} // namespace Rhythm
