#pragma once

#include "Signal.h"

// Whether a sound ends, or starts again from its first sample without a gap.
enum class Ending { Fades, Loops };

// Takes away what no speaker plays and what would shift the wave off its middle.
void RemoveRumble(Stereo& sound);
// Cuts the silence after a sound and lets its last moment fade to nothing.
void TrimEnd(Stereo& sound);
// Moves what rings on past the loop's end to its start, where it belongs on every later round.
void WrapTail(Stereo& sound, std::size_t loopSamples);
// Turns the loudest moments down, early and gently, so that no sample passes the ceiling.
void Limit(Stereo& sound, double ceilingDecibels, Ending ending);

struct Loudness {
    double integrated; // LUFS over the whole sound, quiet parts left out (EBU R128)
    double momentary;  // LUFS of the loudest 400 ms
};
Loudness MeasureLoudness(const Stereo& sound);

// The highest point of the wave, between the samples too, in decibels.
double TruePeak(const Stereo& sound);
