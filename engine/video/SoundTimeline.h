#pragma once

#include <cstdint>
#include <span>
#include <vector>

// Turns samples with time stamps into a sound without gaps that begins at 0. Missing parts become
// silence, doubled ones are left out. A sound card's second is never quite ours: the sound is stretched or
// pressed together, by less than anybody hears, so that it stays with the pictures however long they run.
class SoundTimeline {
public:
    SoundTimeline(int sampleRate, int channelCount) : rate_(sampleRate), channels_(channelCount) {}

    void Add(std::span<const float> samples, std::int64_t nanoseconds);
    void AddSilenceUntil(std::int64_t nanoseconds);

    double seconds() const { return double(position_) / rate_; }

    // The next samples of the sound, interleaved, as many as there are. Whoever takes them removes them.
    std::vector<float>& samples() { return samples_; }

private:
    std::int64_t PositionOf(std::int64_t nanoseconds) const;
    void AddStretched(std::span<const float> samples);

    int rate_;
    int channels_;
    std::vector<float> samples_;
    std::int64_t position_ = 0; // the end of the sound, in samples
    double lag_ = 0;            // how far it is behind its time stamps, on the average of the last seconds
};
