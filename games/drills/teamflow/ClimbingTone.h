#pragma once

#include "engine/scene/SceneObject.h"

#include <array>

class AudioClip;
class AudioSource;

namespace TeamFlow {

// A Shepard tone: a semitone higher for every number, without ever getting shrill. Three voices lie an octave
// apart; while they climb, the highest fades out and the lowest fades in.
class ClimbingTone {
public:
    struct Voice {
        float pitch;
        float volume;
    };
    static constexpr int numHarmonics = 3;

    static std::array<Voice, numHarmonics> VoicesOf(int number); // from 1

    void AddSourcesTo(SceneObject& object);
    void Play(const std::shared_ptr<AudioClip>& note, int number) const;

private:
    std::array<Ref<AudioSource>, numHarmonics> sources_;
};

} // namespace TeamFlow
