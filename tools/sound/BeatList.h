#pragma once

#include "Song.h"

#include <string>

// The song's beats, bars and guiding notes as plain text, from which levels can be made.
std::string BeatList(const Song& song);
