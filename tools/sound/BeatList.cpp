#include "BeatList.h"

#include "Score.h"

#include <algorithm>
#include <cmath>
#include <iomanip>
#include <sstream>

namespace {

constexpr const char* legend = "# section: seconds, name, bars\n"
                               "# bar: seconds, number\n"
                               "# beat: seconds, number in the bar\n"
                               "# note: seconds, seconds held, piano key, strength (3 bar start or accent, 2 "
                               "on the beat, 1 between beats)\n";

// Where two players meet on a note, the first track speaks for both.
std::vector<Note> GuideNotes(const Song& song) {
    std::vector<Note> guide;
    for (const Track& track : song.tracks)
        if (track.guide)
            for (const Note& note : NotesOf(song, track))
                guide.push_back(note);
    std::stable_sort(
        guide.begin(), guide.end(), [](const Note& a, const Note& b) { return a.beat < b.beat; });
    guide.erase(std::unique(guide.begin(), guide.end(),
                    [](const Note& a, const Note& b) { return b.beat - a.beat < 0.01; }),
        guide.end());
    return guide;
}

int StrengthOf(const Note& note, int beatsPerBar) {
    constexpr double accent = 0.85;
    if (note.strength > accent || std::fmod(note.beat, beatsPerBar) == 0)
        return 3;
    return note.beat == std::floor(note.beat) ? 2 : 1;
}

} // namespace

std::string BeatList(const Song& song) {
    std::ostringstream list;
    list << "# " << song.title << ", " << song.tempo << " beats a minute, " << song.beatsPerBar
         << " beats a bar, " << song.Bars() << " bars\n"
         << legend;
    list << std::fixed << std::setprecision(3);

    const std::vector<Note> guide = GuideNotes(song);
    auto note = guide.begin();
    int bar = 0;
    for (const Section& section : song.form) {
        list << "section " << song.SecondsAt(bar * song.beatsPerBar) << ' ' << section.name << ' '
             << section.chords.size() << '\n';
        for (std::size_t barOfSection = 0; barOfSection < section.chords.size(); ++barOfSection, ++bar) {
            list << "bar " << song.SecondsAt(bar * song.beatsPerBar) << ' ' << bar + 1 << '\n';
            for (int beatInBar = 0; beatInBar < song.beatsPerBar; ++beatInBar) {
                const double beat = bar * song.beatsPerBar + beatInBar;
                list << "beat " << song.SecondsAt(beat) << ' ' << beatInBar + 1 << '\n';
                for (; note != guide.end() && note->beat < beat + 1; ++note) {
                    const double start = song.SecondsAt(note->beat);
                    list << "note " << start << ' ' << song.SecondsAt(note->beat + note->beats) - start << ' '
                         << note->key << ' ' << StrengthOf(*note, song.beatsPerBar) << '\n';
                }
            }
        }
    }
    return list.str();
}
