#include "Song.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace {

std::vector<std::string> Words(const std::string& text) {
    std::istringstream stream(text);
    std::vector<std::string> words;
    for (std::string word; stream >> word;)
        words.push_back(word);
    return words;
}

// The texts between the bar lines.
std::vector<std::string> BarTexts(const std::string& line) {
    const std::size_t first = line.find('|');
    const std::size_t last = line.rfind('|');
    if (first == last)
        throw std::invalid_argument("bars stand between | and |");
    std::istringstream stream(line.substr(first + 1, last - first - 1));
    std::vector<std::string> texts;
    for (std::string text; std::getline(stream, text, '|');)
        texts.push_back(text);
    return texts;
}

Chord ReadChord(const std::string& text) {
    static const std::map<std::string, std::vector<int>> qualities = {{"", {0, 4, 7}}, {"m", {0, 3, 7}},
        {"7", {0, 4, 7, 10}}, {"maj7", {0, 4, 7, 11}}, {"m7", {0, 3, 7, 10}}, {"6", {0, 4, 7, 9}},
        {"m6", {0, 3, 7, 9}}, {"add9", {0, 4, 7, 14}}, {"sus4", {0, 5, 7}}, {"sus2", {0, 2, 7}},
        {"7sus4", {0, 5, 7, 10}}, {"dim", {0, 3, 6}}, {"m7b5", {0, 3, 6, 10}}, {"5", {0, 7}}};
    const auto readPitch = [&](const std::string& name) {
        std::string note = name + "0";
        note[0] = static_cast<char>(std::tolower(note[0]));
        return KeyNamed(note) % 12;
    };
    const std::size_t slash = text.find('/');
    const std::string upper = text.substr(0, slash);
    const std::size_t letters = upper.size() > 1 && (upper[1] == '#' || upper[1] == 'b') ? 2 : 1;
    const auto quality = qualities.find(upper.substr(letters));
    if (quality == qualities.end())
        throw std::invalid_argument("no such chord: " + text);
    const int root = readPitch(upper.substr(0, letters));
    return {root, slash == std::string::npos ? root : readPitch(text.substr(slash + 1)), quality->second};
}

// Drum bars are written without gaps, one letter a stroke; all others word by word.
Bar ReadBar(const std::string& text) {
    const std::vector<std::string> words = Words(text);
    if (words.size() != 1 || words[0].find_first_not_of("Xxo.") != std::string::npos)
        return words;
    Bar strokes;
    for (const char stroke : words[0])
        strokes.emplace_back(1, stroke);
    return strokes;
}

Track ReadTrack(const std::vector<std::string>& words) {
    if (words.size() < 3 || words.size() % 2 == 0)
        throw std::invalid_argument("a track has a name, an instrument and pairs of settings");
    Track track;
    track.name = words[1];
    track.instrument = InstrumentNamed(words[2]);
    const std::map<std::string, double*> numbers = {{"volume", &track.volume}, {"pan", &track.pan},
        {"width", &track.width}, {"room", &track.room}, {"echo", &track.echo}, {"duck", &track.duck},
        {"strum", &track.strum}, {"loose", &track.loose}};
    for (std::size_t i = 3; i < words.size(); i += 2) {
        const std::string& value = words[i + 1];
        if (const auto number = numbers.find(words[i]); number != numbers.end())
            *number->second = std::stod(value);
        else if (words[i] == "pitch")
            track.pitch = KeyNamed(value);
        else if (words[i] == "layer")
            track.layer = value;
        else if (words[i] == "guide")
            track.guide = value == "yes";
        else
            throw std::invalid_argument("no such setting: " + words[i]);
    }
    return track;
}

class SongReader {
public:
    explicit SongReader(Song& song) : song_(song) {}

    void ReadLine(const std::string& line) {
        const std::vector<std::string> words = Words(line);
        if (words.empty() || words[0][0] == '#')
            return;
        const std::string& key = words[0];
        if (sections_.empty() && ReadSetting(key, words, line))
            return;
        if (key == "section")
            StartSection(words);
        else if (key == "form")
            AddForm(words);
        else if (sections_.empty())
            throw std::invalid_argument("no such setting: " + key);
        else if (key == "chords")
            ReadChords(line);
        else if (key == "loudness")
            ReadLoudness(words);
        else
            ReadPart(key, words, line);
    }

private:
    bool ReadSetting(const std::string& key, const std::vector<std::string>& words, const std::string& line) {
        if (key == "track")
            song_.tracks.push_back(ReadTrack(words));
        else if (key == "title")
            song_.title = line.substr(line.find(words.at(1)));
        else if (key == "tempo")
            song_.tempo = std::stod(words.at(1));
        else if (key == "beats")
            song_.beatsPerBar = std::stoi(words.at(1));
        else if (key == "level")
            song_.loudness = std::stod(words.at(1));
        else if (key == "loops")
            song_.loops = words.at(1) == "yes";
        else if (key == "swing") {
            song_.swing = std::stod(words.at(1));
            song_.swingPair = words.at(2) == "sixteenths" ? 0.5 : 1;
        } else
            return false;
        return true;
    }

    void StartSection(const std::vector<std::string>& words) {
        Section section;
        if (words.size() == 4 && words[2] == "like")
            section = SectionNamed(words[3]);
        section.name = words.at(1);
        sections_.push_back(section);
        written_.clear();
    }

    // The first line of a part replaces what the section took over from another; further lines go on from
    // there.
    bool StartsAnew(const std::string& part) {
        const bool anew = std::find(written_.begin(), written_.end(), part) == written_.end();
        if (anew)
            written_.push_back(part);
        return anew;
    }

    void ReadChords(const std::string& line) {
        auto& bars = sections_.back().chords;
        if (StartsAnew("chords"))
            bars.clear();
        for (const std::string& text : BarTexts(line)) {
            std::vector<Chord> chords;
            for (const std::string& word : Words(text))
                chords.push_back(ReadChord(word));
            if (chords.empty())
                throw std::invalid_argument("a bar without a chord");
            bars.push_back(chords);
        }
    }

    void ReadLoudness(const std::vector<std::string>& words) {
        sections_.back().startLoudness = std::stod(words.at(1));
        sections_.back().endLoudness = std::stod(words.back());
    }

    void ReadPart(const std::string& track, const std::vector<std::string>& words, const std::string& line) {
        const auto known = [&](const Track& candidate) { return candidate.name == track; };
        if (std::none_of(song_.tracks.begin(), song_.tracks.end(), known))
            throw std::invalid_argument("no such track: " + track);
        std::vector<Bar>& bars = sections_.back().parts[track];
        if (StartsAnew(track))
            bars.clear();
        if (words.at(1) == "silent")
            return;
        for (const std::string& text : BarTexts(line)) {
            Bar bar = ReadBar(text);
            if (bar == Bar {"%"}) {
                if (bars.empty())
                    throw std::invalid_argument("% repeats a bar, but there is none before it");
                bar = bars.back();
            }
            bars.push_back(bar);
        }
    }

    void AddForm(const std::vector<std::string>& words) {
        for (std::size_t i = 1; i < words.size(); ++i)
            song_.form.push_back(SectionNamed(words[i]));
    }

    const Section& SectionNamed(const std::string& name) const {
        for (const Section& section : sections_)
            if (section.name == name)
                return section;
        throw std::invalid_argument("no such section: " + name);
    }

    Song& song_;
    std::vector<Section> sections_;
    std::vector<std::string> written_; // parts that the current section has lines of its own for
};

} // namespace

double Song::SecondsAt(double beat) const {
    // The first half of every pair takes longer, the second is shorter; the pair as a whole keeps time.
    const double pair = std::floor(beat / swingPair);
    const double within = beat / swingPair - pair;
    const double turned = 0.5 + swing / 6; // full swing is two to one
    const double bent = within < 0.5 ? within * 2 * turned : turned + (within - 0.5) * 2 * (1 - turned);
    return (pair + bent) * swingPair * 60 / tempo;
}

int Song::Bars() const {
    int bars = 0;
    for (const Section& section : form)
        bars += static_cast<int>(section.chords.size());
    return bars;
}

Song ReadSong(const std::filesystem::path& path) {
    std::ifstream file(path);
    if (!file)
        throw std::runtime_error("cannot read " + path.string());
    Song song;
    song.name = path.stem().string();
    SongReader reader(song);
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        try {
            reader.ReadLine(line);
        } catch (const std::exception& mistake) {
            throw std::runtime_error(
                path.filename().string() + ", line " + std::to_string(number) + ": " + mistake.what());
        }
    }
    if (song.form.empty())
        throw std::runtime_error(path.filename().string() + ": no form line says what is played");
    return song;
}
