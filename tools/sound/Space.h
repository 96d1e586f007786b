#pragma once

#include "Signal.h"

// What a room of wood and cloth gives back; the dry sound is not part of the answer.
Stereo Reverberation(const Stereo& dry, double seconds);

// Repeats that cross from side to side and grow darker; the dry sound is not part of the answer.
Stereo Echo(const Stereo& dry, double delaySeconds, double feedback);

// Spreads one voice over both sides with two slowly wavering copies.
Stereo Widen(const Mono& voice, double amount);
