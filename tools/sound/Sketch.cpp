#include "Sketch.h"

#include "Space.h"
#include "Synthesis.h"

Sketch& Sketch::Play(
    Instrument instrument, double at, std::string_view note, double strength, double seconds, double pan) {
    return PlayKey(instrument, at, KeyNamed(note), strength, seconds, pan);
}

Sketch& Sketch::PlayKey(
    Instrument instrument, double at, double key, double strength, double seconds, double pan) {
    return Add(::Play(instrument, {FrequencyOfKey(key), seconds, strength, random_}), at, 1, pan);
}

Sketch& Sketch::Run(
    Instrument instrument, double at, double between, Notes notes, double strength, double seconds) {
    for (const std::string_view note : notes) {
        Play(instrument, at, note, strength, seconds);
        at += between;
    }
    return *this;
}

Sketch& Sketch::Chord(Instrument instrument, double at, Notes notes, double strength, double seconds) {
    return Run(instrument, at, 0, notes, strength, seconds);
}

Sketch& Sketch::Add(const Mono& sound, double at, double gain, double pan) {
    sound_.Add(sound, at, gain, pan);
    return *this;
}

Sketch& Sketch::Glide(double at, double from, double to, double seconds, double level, double bend) {
    Oscillator tone, octave;
    return Add(Generate(seconds,
                   [&](double t) {
                       const double part = t / seconds;
                       const double frequency = from * std::pow(to / from, std::pow(part, bend));
                       const double swell = std::min(t / 0.004, 1.0) * (1 - part) * (1 - part);
                       return level * swell * (tone.Sine(frequency) + 0.15 * octave.Sine(2 * frequency));
                   }),
        at);
}

Sketch& Sketch::Air(
    double at, double from, double to, double seconds, double level, double startPan, double endPan) {
    Filter wind(from, 1.5), warmth(5500, 0.6);
    int untilTuned = 0;
    const Mono air = Generate(seconds, [&](double t) {
        const double part = t / seconds;
        if (untilTuned-- == 0) {
            wind.Tune(from * std::pow(to / from, part));
            untilTuned = 15;
        }
        const double swell = std::sin(std::numbers::pi * std::pow(part, 0.7));
        return 2.5 * level * swell * swell * warmth.Low(wind.Band(random_.Signed()));
    });
    // Two fixed places with a cross-fade move the air from one side to the other.
    Mono leaving = air, arriving = air;
    for (std::size_t i = 0; i < air.size(); ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(air.size());
        leaving[i] *= 1 - part;
        arriving[i] *= part;
    }
    return Add(leaving, at, 1, startPan).Add(arriving, at, 1, endPan);
}

Sketch& Sketch::Thump(double at, double frequency, double seconds, double level) {
    Oscillator skin, overtone;
    Mono thump = Generate(seconds, [&](double t) {
        const double bent = frequency * (1 + 0.8 * Fading(t, 0.08));
        // Small speakers leave out the low tone; its overtone lets the ear fill it in.
        return level * std::min(t / 0.002, 1.0) * Fading(t, seconds)
            * (skin.Sine(bent) + 0.4 * overtone.Sine(2 * bent));
    });
    Mix(thump, Knock(700, 0.03, 0.5 * level, random_));
    return Add(thump, at);
}

Sketch& Sketch::Room(double amount, double seconds) {
    sound_.Add(Reverberation(sound_, seconds), amount);
    return *this;
}
