/*
 * Plays one note in three voices an octave apart, whose pitch and loudness follow from the number.
 * VoicesOf repeats every 12 numbers, so 13 sounds like 1. AddSourcesTo has to come before the
 * first Play, which uses a source of its own for each voice.
 */
#include "games/drills/teamflow/ClimbingTone.h"

#include "engine/audio/AudioSource.h"

namespace TeamFlow {

constexpr int numHarmonicSteps = 12;
constexpr int harmonicTippingIndex = 24; // from this semitone on a voice fades out
constexpr float volumeScale = 1.0f / 36;
constexpr float startingPitch = 0.5f;

static ClimbingTone::Voice VoiceAt(int semitone) {
    // Up to semitone 24 a voice gains 1 for each step, then it loses 2, down to 2 at semitone 35.
    // The three together always make 36, for instance 24 + 0 + 12 for number 1, so with
    // volumeScale the volumes add up to 1.
    const int loudness = semitone < harmonicTippingIndex
        ? semitone
        : harmonicTippingIndex - 2 * (semitone - harmonicTippingIndex);
    return {startingPitch * std::exp2(float(semitone) / numHarmonicSteps), float(loudness) * volumeScale};
}

std::array<ClimbingTone::Voice, ClimbingTone::numHarmonics> ClimbingTone::VoicesOf(int number) {
    const int step = (number - 1) % numHarmonicSteps;
    return {VoiceAt(step + 2 * numHarmonicSteps), VoiceAt(step), VoiceAt(step + numHarmonicSteps)};
}

void ClimbingTone::AddSourcesTo(SceneObject& object) {
    for (Ref<AudioSource>& source : sources_)
        source = object.Add<AudioSource>();
}

void ClimbingTone::Play(const std::shared_ptr<AudioClip>& note, int number) const {
    if (!note)
        return;
    const std::array<Voice, numHarmonics> voices = VoicesOf(number);
    for (std::size_t i = 0; i < voices.size(); ++i) {
        sources_[i]->SetPitch(voices[i].pitch);
        sources_[i]->SetVolume(voices[i].volume);
        sources_[i]->PlayOnce(note);
    }
}

} // namespace TeamFlow
