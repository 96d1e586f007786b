#pragma once

#include "Beatmap.h"
#include "Tune.h"

enum class Difficulty { Easy, Hard };

// A beatmap for arms. Its notes are tones that one hears in the tune, as many as arms can follow; the hands
// take turns, and each stroke starts where the last one ended.
Beatmap Choreograph(const Tune& tune, Mode mode, Difficulty difficulty);

// In step with the tutorials' voice, and at the end a part of the easy map.
Beatmap ChoreographTutorial(const Tune& tune, Mode mode);
