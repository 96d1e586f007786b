#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/motion/EffectStep.h"
#include "engine/render/components/ParticleSystem.h"

// A sound at the place of the effect.
class SoundStep : public EffectStep {
public:
    std::shared_ptr<AudioClip> clip;
    float volume = 1;

    void Play(const EffectOccasion& occasion) override {
        PlaySoundAt(occasion.position, clip, volume * occasion.intensity);
    }
};

// Moves a particle system to the place of the effect and plays it.
class ParticleStep : public EffectStep {
public:
    Ref<ParticleSystem> particles;

    void Play(const EffectOccasion& occasion) override {
        particles->transform().SetPosition(occasion.position);
        particles->Play();
    }
    void Stop() override {
        if (particles)
            particles->Stop();
    }
};
