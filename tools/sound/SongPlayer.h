#pragma once

#include "Signal.h"
#include "Song.h"

#include <map>
#include <string>

// Plays a song. The first recording has no name; each layer of the song is one more, equally long, that
// plays on top of it.
std::map<std::string, Stereo> PlaySong(const Song& song);
