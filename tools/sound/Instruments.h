#pragma once

#include "Signal.h"

#include <initializer_list>
#include <string_view>

struct Tone {
    double frequency;
    double seconds;  // how long the note is held; struck instruments ring on by themselves
    double strength; // 0 to 1: a stronger note is louder and brighter
    Random& random;
};

using Instrument = Mono (*)(const Tone&);

// The height of a note's wave grows with this power of its strength.
inline constexpr double touch = 1.4;

// Plays a tone with the loudness that its strength asks for.
Mono Play(Instrument instrument, const Tone& tone);

// The instrument that a song calls by this name; throws for an unknown name.
Instrument InstrumentNamed(std::string_view name);

struct Partial {
    double ratio; // to the frequency of the note
    double level;
    double seconds; // until it is inaudible
};

// Struck wood, metal and glass: overtones that each die away in their own time.
Mono Ring(double frequency, std::initializer_list<Partial> partials);
// A short puff of noise below the given frequency: felt, skin, a finger on wood.
Mono Knock(double cutoff, double seconds, double level, Random& random);
void Mix(Mono& sound, const Mono& other, double level = 1);

// Tuned instruments
Mono Marimba(const Tone&);
Mono Kalimba(const Tone&);
Mono Bell(const Tone&);
Mono ElectricPiano(const Tone&);
Mono Guitar(const Tone&);
Mono Pizzicato(const Tone&);
Mono RoundBass(const Tone&);
Mono DriveBass(const Tone&);
Mono Pad(const Tone&);
Mono Flute(const Tone&);
Mono Lead(const Tone&);
Mono Brass(const Tone&);
Mono Pulse(const Tone&);

// Drums; the toms and congas are tuned, the others ignore the frequency
Mono Kick(const Tone&);
Mono Snare(const Tone&);
Mono Brush(const Tone&);
Mono Clap(const Tone&);
Mono Snap(const Tone&);
Mono Rim(const Tone&);
Mono Woodblock(const Tone&);
Mono Hat(const Tone&);
Mono OpenHat(const Tone&);
Mono Shaker(const Tone&);
Mono Tambourine(const Tone&);
Mono Conga(const Tone&);
Mono Tom(const Tone&);
Mono Crash(const Tone&);
Mono Rise(const Tone&);
