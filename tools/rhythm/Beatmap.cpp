#include "Beatmap.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>

namespace {

constexpr int columnCount = 18;
constexpr int fieldWidth = 512;
constexpr int plainType = 1;
constexpr int holdType = 128;
constexpr int avoidSound = 2;

int ColumnOf(const MapNote& note) {
    // Left, right, body
    static const std::map<Move, std::vector<int>> columns {{Move::Up, {0, 5, 10}}, {Move::Down, {1, 6, 11}},
        {Move::Outward, {2, 8}}, {Move::Inward, {3, 7}}, {Move::Avoid, {14, 16}}, {Move::Top, {10, 0}},
        {Move::Middle, {9, 1}}, {Move::Low, {8, 2}}, {Move::Center, {12, 12, 12}},
        {Move::Shake, {13, 13, 13}}};
    return columns.at(note.move).at(std::size_t(note.limb));
}

long Milliseconds(double seconds) { return std::lround(seconds * 1000); }

} // namespace

std::string BeatmapText(const BeatmapHeader& header, Beatmap notes) {
    // A hold comes before the notes that lie on it.
    std::stable_sort(notes.begin(), notes.end(), [](const MapNote& one, const MapNote& other) {
        return one.time != other.time ? one.time < other.time : one.end > other.end;
    });

    std::ostringstream text;
    text << "[General]\nAudioFilename: " << header.audioFile << "\n\n"
         << "[Metadata]\nTitle:" << header.title
         << "\nArtist:Zumalo\nCreator:Zumalo\nVersion:" << header.version << "\n\n"
         << "[Difficulty]\nCircleSize:" << columnCount << "\n\n"
         << "[TimingPoints]\n0," << header.beatSeconds * 1000 << "\n\n"
         << "[HitObjects]\n";
    for (const MapNote& note : notes) {
        const int x = (2 * ColumnOf(note) + 1) * fieldWidth / (2 * columnCount);
        text << x << ",192," << Milliseconds(note.time) << ',' << (note.end > 0 ? holdType : plainType) << ','
             << (note.move == Move::Avoid ? avoidSound : 0) << ',' << Milliseconds(note.end) << '\n';
    }
    return text.str();
}
