#include "Score.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

namespace {

// The first key from the lowest one up that sounds like the given one in some octave.
int KeyFrom(int lowest, int key) { return lowest + ((key - lowest) % 12 + 12) % 12; }

// Voices that move side by side a fifth apart melt into one, which thins the chord.
int ParallelFifths(const std::vector<int>& before, const std::vector<int>& after) {
    int count = 0;
    const std::size_t voices = std::min(before.size(), after.size());
    for (std::size_t low = 0; low < voices; ++low)
        for (std::size_t high = low + 1; high < voices; ++high)
            if (after[low] != before[low] && before[high] - before[low] == 7 && after[high] - after[low] == 7)
                ++count;
    return count;
}

// The chord's notes, close together around a centre, with as little movement as possible from the chord
// before.
std::vector<int> VoiceChord(const Chord& chord, int centre, const std::vector<int>& before) {
    std::vector<int> best;
    int bestCost = 0;
    for (int lowest = centre - 9; lowest <= centre + 3; ++lowest) {
        std::vector<int> voices;
        for (const int interval : chord.intervals)
            voices.push_back(KeyFrom(lowest, chord.root + interval));
        std::sort(voices.begin(), voices.end());
        if (voices.front() != lowest)
            continue;
        int cost = std::abs(voices.front() + voices.back() - 2 * centre) + 8 * ParallelFifths(before, voices);
        for (std::size_t i = 0; i < voices.size() && !before.empty(); ++i)
            cost += 4 * std::abs(voices[i] - before[std::min(i, before.size() - 1)]);
        if (best.empty() || cost < bestCost) {
            best = voices;
            bestCost = cost;
        }
    }
    return best;
}

// A step of the chord above its bass, as bass lines use it: 1, 3, 5, 7 or 8.
int StepKey(const Chord& chord, int step, int lowest) {
    const int bass = KeyFrom(lowest, chord.bass);
    if (step == 1)
        return bass;
    if (step == 8)
        return bass + 12;
    if (step % 2 == 0)
        throw std::invalid_argument("no such step of a chord: " + std::to_string(step));
    // Where a chord has no seventh, its fifth stands in.
    const std::size_t index = std::min(static_cast<std::size_t>(step / 2), chord.intervals.size() - 1);
    return KeyFrom(bass + 1, chord.root + chord.intervals[index]);
}

// Beats carry more weight than what falls between them.
double Accent(double beatInBar, int beatsPerBar) {
    if (beatInBar == 0)
        return 1;
    if (beatInBar == beatsPerBar / 2)
        return 0.96;
    return beatInBar == std::floor(beatInBar) ? 0.92 : 0.84;
}

class ScoreWriter {
public:
    ScoreWriter(const Song& song, const Track& track) : song_(song), track_(track) {}

    std::vector<Note> Write() {
        for (const Section& section : song_.form) {
            const auto part = section.parts.find(track_.name);
            const bool plays = part != section.parts.end() && !part->second.empty();
            for (std::size_t bar = 0; bar < section.chords.size(); ++bar) {
                try {
                    if (plays)
                        WriteBar(section, bar, part->second[bar % part->second.size()]);
                } catch (const std::exception& mistake) {
                    throw std::invalid_argument(song_.name + ", section " + section.name + ", bar "
                        + std::to_string(bar + 1) + ", " + track_.name + ": " + mistake.what());
                }
                barStart_ += song_.beatsPerBar;
            }
        }
        return notes_;
    }

private:
    void WriteBar(const Section& section, std::size_t barIndex, const Bar& bar) {
        const std::vector<Chord>& chords = section.chords[barIndex];
        const double symbolBeats = song_.beatsPerBar / static_cast<double>(bar.size());
        for (std::size_t i = 0; i < bar.size(); ++i) {
            const double beatInBar = static_cast<double>(i) * symbolBeats;
            const double progress = (static_cast<double>(barIndex) + beatInBar / song_.beatsPerBar)
                / static_cast<double>(section.chords.size());
            const double loudness =
                section.startLoudness + progress * (section.endLoudness - section.startLoudness);
            chord_ = &chords[i * chords.size() / bar.size()];
            WriteSymbol(bar[i], beatInBar, symbolBeats, std::pow(FromDecibels(loudness), 1 / touch));
        }
    }

    void WriteSymbol(const std::string& symbol, double beatInBar, double beats, double dynamics) {
        if (symbol == ".") {
            held_ = 0;
            return;
        }
        if (symbol != "-") {
            holdsChord_ = symbol[0] == '*';
            Strike(symbol, beatInBar, beats, dynamics);
        } else if (held_ > 0 && holdsChord_ && chord_ != voiced_) {
            Strike("*", beatInBar, beats, dynamics); // a held chord moves on with the harmony
        } else {
            for (std::size_t i = notes_.size() - held_; i < notes_.size(); ++i)
                notes_[i].beats += beats;
        }
    }

    void Strike(std::string pitches, double beatInBar, double beats, double dynamics) {
        double strength = 0.72 * Accent(beatInBar, song_.beatsPerBar) * dynamics;
        if (pitches == "X" || pitches.back() == '!')
            strength *= 1.28;
        if (pitches == "o" || pitches.back() == '?')
            strength *= 0.6;
        if (pitches.back() == '!' || pitches.back() == '?')
            pitches.pop_back();
        const std::vector<int> keys = KeysOf(pitches);
        // A chord is as loud as a single note.
        strength *= std::pow(static_cast<double>(keys.size()), -0.5 / touch);
        for (std::size_t i = 0; i < keys.size(); ++i)
            notes_.push_back({barStart_ + beatInBar, beats, keys[i], std::min(strength, 1.0),
                track_.strum * static_cast<double>(i)});
        held_ = keys.size();
    }

    std::vector<int> KeysOf(const std::string& pitches) {
        if (pitches == "X" || pitches == "x" || pitches == "o")
            return {track_.pitch};
        if (pitches == "*")
            return Voices();
        if (pitches[0] == 'v')
            return {Voice(pitches.at(1) - '1')};
        if (pitches[0] >= '1' && pitches[0] <= '8') {
            const int shift = pitches.ends_with(',') ? -12 : pitches.ends_with('\'') ? 12 : 0;
            return {StepKey(*chord_, pitches[0] - '0', track_.pitch) + shift};
        }
        std::vector<int> keys;
        for (std::size_t start = 0; start <= pitches.size();) {
            const std::size_t end = std::min(pitches.find('+', start), pitches.size());
            keys.push_back(KeyNamed(std::string_view(pitches).substr(start, end - start)));
            start = end + 1;
        }
        return keys;
    }

    const std::vector<int>& Voices() {
        if (chord_ != voiced_)
            voices_ = VoiceChord(*chord_, track_.pitch, voices_);
        voiced_ = chord_;
        return voices_;
    }

    // Voices beyond the chord's own go on an octave higher.
    int Voice(int index) {
        const std::vector<int>& voices = Voices();
        const int count = static_cast<int>(voices.size());
        return voices.at(static_cast<std::size_t>(index % count)) + 12 * (index / count);
    }

    const Song& song_;
    const Track& track_;
    std::vector<Note> notes_;
    std::size_t held_ = 0; // how many of the last notes still sound
    bool holdsChord_ = false;
    double barStart_ = 0;
    const Chord* chord_ = nullptr;
    const Chord* voiced_ = nullptr; // the chord that voices_ belongs to
    std::vector<int> voices_;
};

} // namespace

std::vector<Note> NotesOf(const Song& song, const Track& track) { return ScoreWriter(song, track).Write(); }
