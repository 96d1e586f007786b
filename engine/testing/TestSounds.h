#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioTap.h"

#include <cmath>
#include <filesystem>
#include <fstream>
#include <numbers>

// Sounds for tests, and what comes of them.

inline std::vector<float> Tone(float frequency, double seconds, float strength = 0.5f) {
    std::vector<float> samples(std::size_t(std::llround(seconds * AudioMixer::sampleRate)) * 2);
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] = strength
            * float(std::sin(2 * std::numbers::pi * frequency * double(i / 2) / AudioMixer::sampleRate));
    return samples;
}

inline std::shared_ptr<AudioClip> ToneClip(float frequency, double seconds, float strength = 0.5f) {
    return std::make_shared<AudioClip>("tone", Tone(frequency, seconds, strength));
}

// How often the left side swings up per second.
inline double FrequencyOf(std::span<const float> samples) {
    int swings = 0;
    for (std::size_t i = 2; i < samples.size(); i += 2)
        swings += samples[i - 2] < 0 && samples[i] >= 0;
    return swings * double(AudioMixer::sampleRate) / (double(samples.size()) / 2);
}

inline float LoudestOf(std::span<const float> samples) {
    float loudest = 0;
    for (const float sample : samples)
        loudest = std::max(loudest, std::abs(sample));
    return loudest;
}

// An uncompressed stereo file (32-bit numbers).
inline void WriteWaveFile(const std::filesystem::path& file, const std::vector<float>& samples) {
    std::ofstream stream(file, std::ios::binary);
    const auto write = [&](auto... values) {
        (stream.write(reinterpret_cast<const char*>(&values), sizeof values), ...);
    };
    const auto size = std::uint32_t(samples.size() * sizeof(float));
    const std::uint32_t rate = AudioMixer::sampleRate;
    stream << "RIFF";
    write(size + 36);
    stream << "WAVEfmt ";
    write(std::uint32_t(16), std::uint16_t(3), std::uint16_t(2), rate, rate * 8, std::uint16_t(8),
        std::uint16_t(32));
    stream << "data";
    write(size);
    stream.write(reinterpret_cast<const char*>(samples.data()), size);
}

// Everything that was heard since it was made.
class Heard {
public:
    std::vector<float> samples;

    std::vector<float> Take() { return std::exchange(samples, {}); }

private:
    AudioTap tap_ {[this](std::span<const float> more, double) {
        samples.insert(samples.end(), more.begin(), more.end());
    }};
};
