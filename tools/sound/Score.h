#pragma once

#include "Song.h"

#include <vector>

struct Note {
    double beat;  // from the start of the song
    double beats; // how long it is held
    int key;
    double strength;  // 0 to 1
    double delay = 0; // seconds after the beat, for strummed chords
};

// All notes of a track in the order of the song. Chords move to their nearest neighbours.
std::vector<Note> NotesOf(const Song& song, const Track& track);
