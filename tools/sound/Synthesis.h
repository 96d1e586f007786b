#pragma once

#include "Signal.h"

#include <algorithm>
#include <cmath>
#include <numbers>

// The small parts that instruments, drums and effects are built from. They run once per sample, so they
// stand here in full.

inline constexpr double turn = 2 * std::numbers::pi;

// Waves that stay free of folded-back overtones: their jumps are rounded over the two samples beside them.
class Oscillator {
public:
    explicit Oscillator(double startPhase = 0) : phase_(startPhase) {}

    double Sine(double frequency) { return std::sin(turn * Advance(frequency)); }

    double Saw(double frequency) {
        const double step = frequency / sampleRate;
        const double phase = Advance(frequency);
        return 2 * phase - 1 - Rounding(phase, step);
    }

    double Square(double frequency) {
        const double step = frequency / sampleRate;
        const double phase = Advance(frequency);
        const double half = phase < 0.5 ? phase + 0.5 : phase - 0.5;
        return (phase < 0.5 ? 1 : -1) + Rounding(phase, step) - Rounding(half, step);
    }

private:
    double Advance(double frequency) {
        const double phase = phase_;
        phase_ += frequency / sampleRate;
        if (phase_ >= 1)
            phase_ -= 1;
        return phase;
    }

    static double Rounding(double phase, double step) {
        if (phase < step) {
            const double t = phase / step;
            return 2 * t - t * t - 1;
        }
        if (phase > 1 - step) {
            const double t = (phase - 1) / step;
            return t * t + 2 * t + 1;
        }
        return 0;
    }

    double phase_;
};

// One filter with three outputs. The cutoff may move while it runs.
class Filter {
public:
    Filter(double cutoff, double resonance = 0.7) : damping_(1 / resonance) { Tune(cutoff); }

    void Tune(double cutoff) {
        const double g =
            std::tan(std::numbers::pi * std::clamp(cutoff, 10.0, 0.45 * sampleRate) / sampleRate);
        first_ = 1 / (1 + g * (g + damping_));
        second_ = g * first_;
        third_ = g * second_;
    }

    double Low(double input) {
        Run(input);
        return low_;
    }
    double Band(double input) {
        Run(input);
        return damping_ * band_;
    }
    double High(double input) {
        Run(input);
        return input - damping_ * band_ - low_;
    }

private:
    void Run(double input) {
        const double difference = input - lowState_;
        band_ = first_ * bandState_ + second_ * difference;
        low_ = lowState_ + second_ * bandState_ + third_ * difference;
        bandState_ = 2 * band_ - bandState_;
        lowState_ = 2 * low_ - lowState_;
    }

    double damping_;
    double first_ = 0, second_ = 0, third_ = 0;
    double bandState_ = 0, lowState_ = 0;
    double band_ = 0, low_ = 0;
};

// The loudness of a note over time: it rises, settles, is held, and falls to exactly nothing.
struct Envelope {
    double attack;  // seconds to full level
    double decay;   // seconds in which most of the way to the held level is gone
    double sustain; // held level, 0 to 1
    double release; // seconds from letting go to silence
    double held;    // seconds from the start to letting go

    double Length() const { return held + release; }

    double At(double seconds) const {
        if (seconds <= held)
            return Pressed(seconds);
        const double gone = std::min((seconds - held) / release, 1.0);
        return Pressed(held) * (1 - gone) * (1 - gone) * (1 - gone);
    }

private:
    double Pressed(double seconds) const {
        if (seconds < attack) {
            const double part = seconds / attack;
            return part * part * (3 - 2 * part);
        }
        return sustain + (1 - sustain) * std::exp(-3 * (seconds - attack) / decay);
    }
};

// Calls make(seconds) for every sample of a new sound.
template <class Make> Mono Generate(double seconds, Make make) {
    Mono sound(SamplesIn(seconds));
    for (std::size_t i = 0; i < sound.size(); ++i)
        sound[i] = static_cast<float>(make(SecondsOf(i)));
    return sound;
}

// A falling curve that starts at 1 and is inaudible, 60 dB down, after the given time.
inline double Fading(double seconds, double untilSilent) { return std::exp(-6.9 * seconds / untilSilent); }
