#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

inline constexpr double sampleRate = 48000;

using Mono = std::vector<float>;

struct Stereo {
    Mono left;
    Mono right;

    std::size_t Size() const { return left.size(); }
    void Resize(std::size_t samples);
    // Grows when the sound reaches past the end. Pan runs from -1 (left) to 1 (right).
    void Add(const Mono& sound, double atSeconds, double gain = 1, double pan = 0);
    void Add(const Stereo& sound, double gain = 1);
    void Scale(double gain);
};

std::size_t SamplesIn(double seconds);
double SecondsOf(std::size_t samples);

double FromDecibels(double decibels);
double ToDecibels(double amplitude);

// Piano keys are numbered so that a4, 440 Hz, is 69.
double FrequencyOfKey(double key);
// Reads names such as "c4", "f#5" and "bb3"; throws for anything else.
int KeyNamed(std::string_view name);

// The same seed gives the same sound on every machine, which the standard distributions do not promise.
class Random {
public:
    explicit Random(std::uint64_t seed) : state_(seed) {}
    explicit Random(std::string_view name);

    double Unit();                                                    // 0 to 1
    double Signed() { return 2 * Unit() - 1; }                        // -1 to 1
    double Centred() { return (Signed() + Signed() + Signed()) / 3; } // -1 to 1, mostly near 0

private:
    std::uint64_t state_;
};
