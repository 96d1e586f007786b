#pragma once

#include "engine/async/Task.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/ui/Look.h"

class AudioClip;
class AudioSource;

// What is left of a target that was hit: a ring with rays, and a sound.
class HitBurst : public Renderer {
public:
    Ref<AudioSource> audioSource;
    Color color = Look::sun;

    // Every hit in a row sounds a step higher, on the scale of all our music.
    static float PitchOfStreak(int streak);

    // Higher by a factor: 2 is an octave.
    void PlaySound(std::shared_ptr<AudioClip> clip, float pitch);

    void Draw(Drawing& drawing) override;

protected:
    void OnStart() override;

private:
    double start_ = 0; // in game seconds
};

Template<HitBurst> HitBurstTemplate();
