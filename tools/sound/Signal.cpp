#include "Signal.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <string>

void Stereo::Resize(std::size_t samples) {
    left.resize(samples);
    right.resize(samples);
}

void Stereo::Add(const Mono& sound, double atSeconds, double gain, double pan) {
    const std::size_t start = SamplesIn(std::max(atSeconds, 0.0));
    if (Size() < start + sound.size())
        Resize(start + sound.size());
    // Equal power, so that a sound keeps its loudness wherever it stands.
    const double angle = (pan + 1) * std::numbers::pi / 4;
    const float leftGain = static_cast<float>(gain * std::cos(angle) * std::numbers::sqrt2);
    const float rightGain = static_cast<float>(gain * std::sin(angle) * std::numbers::sqrt2);
    for (std::size_t i = 0; i < sound.size(); ++i) {
        left[start + i] += leftGain * sound[i];
        right[start + i] += rightGain * sound[i];
    }
}

void Stereo::Add(const Stereo& sound, double gain) {
    if (Size() < sound.Size())
        Resize(sound.Size());
    const float factor = static_cast<float>(gain);
    for (std::size_t i = 0; i < sound.Size(); ++i) {
        left[i] += factor * sound.left[i];
        right[i] += factor * sound.right[i];
    }
}

void Stereo::Scale(double gain) {
    const float factor = static_cast<float>(gain);
    for (Mono* side : {&left, &right})
        for (float& sample : *side)
            sample *= factor;
}

std::size_t SamplesIn(double seconds) { return static_cast<std::size_t>(std::llround(seconds * sampleRate)); }

double SecondsOf(std::size_t samples) { return static_cast<double>(samples) / sampleRate; }

double FromDecibels(double decibels) { return std::pow(10, decibels / 20); }

double ToDecibels(double amplitude) { return 20 * std::log10(std::max(amplitude, 1e-10)); }

double FrequencyOfKey(double key) { return 440 * std::exp2((key - 69) / 12); }

int KeyNamed(std::string_view name) {
    static constexpr int stepsAboveC[] = {9, 11, 0, 2, 4, 5, 7}; // a to g
    const auto fail = [&] { throw std::invalid_argument("no such note: " + std::string(name)); };
    if (name.size() < 2 || name[0] < 'a' || name[0] > 'g')
        fail();
    int key = stepsAboveC[name[0] - 'a'];
    if (name[1] == '#')
        ++key;
    if (name[1] == 'b')
        --key;
    const std::string_view octave = name.substr(name[1] == '#' || name[1] == 'b' ? 2 : 1);
    if (octave.size() != 1 || octave[0] < '0' || octave[0] > '9')
        fail();
    return key + 12 * (octave[0] - '0' + 1);
}

Random::Random(std::string_view name) : state_(0xcbf29ce484222325) {
    for (const char letter : name)
        state_ = (state_ ^ static_cast<unsigned char>(letter)) * 0x100000001b3;
}

double Random::Unit() {
    state_ += 0x9e3779b97f4a7c15;
    std::uint64_t mixed = state_;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
    mixed ^= mixed >> 31;
    return static_cast<double>(mixed >> 11) / 9007199254740992.0;
}
