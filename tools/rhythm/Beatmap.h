#pragma once

#include <string>
#include <vector>

enum class Mode { Slash, Catch };
enum class Limb { Left, Right, Body };

// What a limb does. Arms are described from the body outwards, so that a mirror image is the same move.
enum class Move {
    Up,
    Down,
    Outward,
    Inward, // Slash
    Avoid,  // a star on that limb's lane
    Top,
    Middle,
    Low,
    Center, // Catch
    Shake,
};

struct MapNote {
    double time = 0;
    Limb limb = Limb::Right;
    Move move = Move::Down;
    double end = 0; // of a hold or a shake
};

using Beatmap = std::vector<MapNote>;

struct BeatmapHeader {
    std::string audioFile;
    std::string title;
    std::string version;
    double beatSeconds = 0;
};

// The text of its file, with the notes in the order of time.
std::string BeatmapText(const BeatmapHeader& header, Beatmap notes);
