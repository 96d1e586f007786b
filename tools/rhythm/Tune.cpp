#include "Tune.h"

#include <sstream>

Tune ReadTune(const std::string& beatList, double beatsPerMinute) {
    Tune tune;
    tune.beat = 60 / beatsPerMinute;
    std::istringstream lines(beatList);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string kind;
        words >> kind;
        if (kind == "section") {
            Tune::Section& section = tune.sections.emplace_back();
            words >> section.start >> section.name >> section.bars;
        } else if (kind == "note") {
            Tune::Tone& tone = tune.sections.back().tones.emplace_back();
            double held = 0;
            words >> tone.time >> held >> tone.key >> tone.strength;
        }
    }
    return tune;
}
