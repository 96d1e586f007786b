#pragma once

#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/beat/AudioBeatBasedChanger.h"

namespace Bomblin::CopyCat {

// Sprays on every beat of the music.
class AudioBeatBasedParticlePlayer : public Rhythm::AudioBeatBasedChanger {
public:
    Ref<ParticleSystem> particleSystemToPlay; // set by the scene

    void OnBeat() override {
        isOnBeat = true;
        if (IsActiveAndEnabled())
            particleSystemToPlay->Play();
    }
};

} // namespace Bomblin::CopyCat
