#pragma once

#include "Instruments.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

struct Track {
    std::string name;
    Instrument instrument = nullptr;
    std::string layer;  // tracks with a layer go into a file of their own that plays on top of the first
    double volume = 0;  // decibels
    double pan = 0;     // -1 left to 1 right
    double width = 0;   // 0 to 1: spread over both sides
    double room = 0.12; // how much of it the room answers
    double echo = 0;
    double duck = 0;      // 0 to 1: how far it steps back for every kick
    double strum = 0;     // seconds from one voice of a chord to the next
    double loose = 0.004; // seconds by which a player misses the beat at most
    int pitch = 60;     // drums: their tuning; bass lines: the lowest note; chords: the note they stay around
    bool guide = false; // its notes are those that the levels of the rhythm game follow
};

// A bar as it was written: symbols that share its time equally.
using Bar = std::vector<std::string>;

struct Chord {
    int root = 0; // steps above c
    int bass = 0;
    std::vector<int> intervals; // above the root
};

struct Section {
    std::string name;
    std::vector<std::vector<Chord>> chords; // for each bar, sharing it equally
    std::map<std::string, std::vector<Bar>> parts;
    double startLoudness = 0; // decibels, on the way to endLoudness
    double endLoudness = 0;
};

struct Song {
    std::string name;
    std::string title;
    double tempo = 120; // beats a minute
    int beatsPerBar = 4;
    double swing = 0;      // 0 to 1: how far the second of two short notes comes late
    double swingPair = 1;  // beats that two short notes fill
    double loudness = -20; // LUFS
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<Section> form; // in the order in which they are played

    double SecondsAt(double beat) const;
    int Bars() const;
};

// Reads a song from its text; a mistake is reported with its line.
Song ReadSong(const std::filesystem::path& path);
