#pragma once

#include "Instruments.h"
#include "Signal.h"

#include <initializer_list>
#include <string_view>

// The sheet on which an effect is put together.
class Sketch {
public:
    using Notes = std::initializer_list<std::string_view>;

    explicit Sketch(std::string_view name) : random_(name) {}

    // Plays an instrument: when, which note, how strongly.
    Sketch& Play(Instrument instrument, double at, std::string_view note, double strength,
        double seconds = 0.2, double pan = 0);
    Sketch& PlayKey(
        Instrument instrument, double at, double key, double strength, double seconds = 0.2, double pan = 0);
    // The notes one after another, or together when no time lies between them.
    Sketch& Run(
        Instrument instrument, double at, double between, Notes notes, double strength, double seconds = 0.2);
    Sketch& Chord(Instrument instrument, double at, Notes notes, double strength, double seconds = 0.2);
    Sketch& Add(const Mono& sound, double at = 0, double gain = 1, double pan = 0);

    // A tone that glides from one frequency to another: drops, springs and birds. The bend says how early it
    // gets there.
    Sketch& Glide(double at, double from, double to, double seconds, double level, double bend = 1);
    // Moving air: noise whose colour goes from one frequency to another while it swells and fades.
    Sketch& Air(double at, double from, double to, double seconds, double level, double startPan = 0,
        double endPan = 0);
    Sketch& Thump(double at, double frequency, double seconds, double level);

    Sketch& Room(double amount, double seconds = 0.6);

    Random& Rng() { return random_; }
    const Stereo& Sound() const { return sound_; }

private:
    Random random_;
    Stereo sound_;
};
