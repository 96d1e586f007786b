#pragma once

#include <string>
#include <vector>

// What a beatmap needs to know of a song, as its beat list says it. Times are seconds.
struct Tune {
    static constexpr int beatsPerBar = 4;
    static constexpr int barsPerPhrase = 4;

    struct Tone {
        double time = 0;
        int key = 0;
        int strength = 0; // 3 at a bar's start or an accent, 2 on a beat, 1 between beats
    };

    struct Section {
        std::string name;
        double start = 0;
        int bars = 0;
        std::vector<Tone> tones;
    };

    std::vector<Section> sections;
    double beat = 0;

    double bar() const { return beatsPerBar * beat; }
    double EndOf(const Section& section) const { return section.start + section.bars * bar(); }
};

Tune ReadTune(const std::string& beatList, double beatsPerMinute);
