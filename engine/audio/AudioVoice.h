#pragma once

#include "engine/audio/Resampler.h"
#include "engine/audio/TimeStretch.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <optional>

class AudioClip;

// A sound that is being played. Whoever wants it fills in what to play, gives it to the mixer, and from
// then on only turns the knobs; all else belongs to the mixer, under its lock.
class AudioVoice {
public:
    static constexpr std::size_t longestBlock = 256;

    // What to play, and from where. Without a reader, the mixer gets one from the clip when that is ready.
    std::shared_ptr<AudioClip> clip;
    std::unique_ptr<SampleReader> reader;
    std::int64_t firstSample = 0;
    std::optional<double> startSeconds; // of the mixer's clock; a late voice joins in where it would be
    bool isPrivate = false;             // heard, but not recorded: somebody else's voice

    // The knobs. Loudness changes within a few milliseconds, never with a click.
    std::atomic<float> volume = 1;
    std::atomic<float> balance = 0;    // -1 is left, 1 is right
    std::atomic<float> speed = 1;      // twice as fast is an octave higher,
    std::atomic<float> pitchShift = 1; // but for this factor
    std::atomic<bool> isLooping = false;
    std::atomic<bool> isPaused = false;
    std::atomic<bool> isStopped = false; // for good

    bool HasEnded() const { return hasEnded_; }

    // Adds the next samples to what is there. `seconds` is the mixer's clock at the first one.
    void MixInto(float* output, std::size_t count, double seconds, Blocking blocking);

    // Where the sound is at a moment of the mixer's clock, in seconds. Below 0, its beginning is still on its
    // way to the loudspeakers.
    double TimeAt(double mixerSeconds) const;

private:
    std::size_t Begin(std::size_t count, double seconds);
    bool SkipMissed(std::size_t count);
    std::size_t Produce(float* samples, std::size_t count);
    std::size_t Fetch(float* samples, std::size_t count);
    void EndRound();
    void Add(const float* samples, std::size_t produced, float* output, std::size_t count);
    double PlayedSamples() const;

    bool hasBegun_ = false;
    std::atomic<bool> hasEnded_ = false;
    std::size_t missed_ = 0; // samples of a late start
    float left_ = 0;         // the loudness reached so far
    float right_ = 0;

    Blocking blocking_ = Blocking::No;
    Resampler resampler_;
    TimeStretch stretch_;
    bool isStretched_ = false;

    std::int64_t fetched_ = 0; // in this round, counted from the beginning of the clip
    std::int64_t roundLength_ = 0;
    bool isRepeating_ = false; // after the first round
    bool wasRoundEmpty_ = false;
    bool hasRunDry_ = false;      // only silence follows,
    std::size_t silenceLeft_ = 0; // which pushes out what is held back

    double time_ = 0;   // of the sound, after the last block,
    double timeAt_ = 0; // when the mixer's clock is this
    double timeRate_ = 0;
};
