#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>

namespace Rhythm {

// The click at each note's time, whether it is hit or not.
class KeySoundController : public Component {
public:
    // Set by the scene
    std::shared_ptr<AudioClip> keySound;
    Ref<AudioSource> audioSource;
    float volume = 0.5f;

    void SetupAudioSource();
    void LoadKeySound() { audioSource->SetClip(keySound); }
    void PlayKeySound(double secondsLeft = 0); // until it shall be heard, or else as soon as possible

protected:
    void OnStart() override {
        SetupAudioSource();
        LoadKeySound();
    }
};

} // namespace Rhythm
