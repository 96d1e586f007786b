#include "BeatList.h"
#include "Choreography.h"
#include "Mastering.h"
#include "OggFile.h"
#include "SongPlayer.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iostream>

namespace {

using Path = std::filesystem::path;

constexpr double previewSeconds = 16;
constexpr double voiceLoudness = -18; // LUFS
constexpr double ceiling = -2;        // decibels

struct Folders {
    Path music;  // the songs' texts
    Path sounds; // what soundmaker has made
    Path voice;  // spoken lines: 16-bit samples at our rate, without a header
};

void WriteBeatmap(const Song& song, const std::string& version, const Beatmap& map) {
    std::ofstream file(song.name + "-" + version + ".osu");
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file << BeatmapText({song.name + ".ogg", song.title, version, 60 / song.tempo}, map) << std::flush;
}

Stereo Excerpt(const Stereo& sound, double start, double seconds) {
    const std::size_t from = std::min(SamplesIn(start), sound.Size());
    const std::size_t to = std::min(SamplesIn(start + seconds), sound.Size());
    return {{sound.left.begin() + from, sound.left.begin() + to},
        {sound.right.begin() + from, sound.right.begin() + to}};
}

void WritePreview(const Song& song, const Stereo& sound, const Tune& tune, const std::string& sectionName) {
    for (const Tune::Section& section : tune.sections) {
        if (section.name == sectionName) {
            WriteOggFile(
                song.name + "-preview.ogg", Excerpt(sound, section.start, previewSeconds), song.title);
            return;
        }
    }
    throw std::invalid_argument(song.name + " has no section " + sectionName);
}

// The music lies beside its beatmaps, where the previewer looks for it.
void MakeSong(const Folders& folders, const std::string& name, const std::string& previewSection) {
    const Song song = ReadSong(folders.music / (name + ".song"));
    const Tune tune = ReadTune(BeatList(song), song.tempo);
    std::filesystem::copy_file(
        folders.sounds / (name + ".ogg"), name + ".ogg", std::filesystem::copy_options::overwrite_existing);
    WritePreview(song, ReadOggFile(name + ".ogg"), tune, previewSection);
    WriteBeatmap(song, "slash-easy", Choreograph(tune, Mode::Slash, Difficulty::Easy));
    WriteBeatmap(song, "slash-hard", Choreograph(tune, Mode::Slash, Difficulty::Hard));
    WriteBeatmap(song, "catch-easy", Choreograph(tune, Mode::Catch, Difficulty::Easy));
    WriteBeatmap(song, "catch-hard", Choreograph(tune, Mode::Catch, Difficulty::Hard));
}

// The tutorials speak for longer than any song lasts, so one of them repeats two sections. The last words are
// said after its final chord.
void MakeTutorial(const Folders& folders) {
    static constexpr double lastWordsEnd = 113;
    const Song original = ReadSong(folders.music / "kitchen-parade.song");
    Song song = original;
    song.name = "tutorial";
    song.title = "Tutorial";
    song.form.clear();
    for (const std::string name : {"door", "march", "feast", "stairs", "march", "feast", "banquet", "home"}) {
        const auto section = std::find_if(original.form.begin(), original.form.end(),
            [&](const Section& known) { return known.name == name; });
        song.form.push_back(original.form.at(std::size_t(section - original.form.begin())));
    }

    Stereo sound = PlaySong(song).at("");
    const Tune tune = ReadTune(BeatList(song), song.tempo);
    sound.Resize(SamplesIn(lastWordsEnd));
    WriteOggFile("tutorial.ogg", sound, song.title);
    WritePreview(song, sound, tune, "march");
    WriteBeatmap(song, "slash-easy", ChoreographTutorial(tune, Mode::Slash));
    WriteBeatmap(song, "catch-easy", ChoreographTutorial(tune, Mode::Catch));
}

Mono ReadSpeech(const Path& path) {
    static constexpr float silence = 0.01f;
    static constexpr double marginSeconds = 0.04; // keeps soft consonants
    Mono samples;
    std::ifstream file(path, std::ios::binary);
    for (std::int16_t sample = 0; file.read(reinterpret_cast<char*>(&sample), sizeof sample);)
        samples.push_back(float(sample) / 32768);

    const auto isHeard = [](float sample) { return std::abs(sample) > silence; };
    const auto first = std::find_if(samples.begin(), samples.end(), isHeard);
    const auto last = std::find_if(samples.rbegin(), samples.rend(), isHeard).base();
    if (first == samples.end())
        throw std::runtime_error("Nothing is said in " + path.string());
    const auto margin = std::ptrdiff_t(SamplesIn(marginSeconds));
    return {first - std::min(margin, first - samples.begin()), last + std::min(margin, samples.end() - last)};
}

void MakeVoice(const Path& speech) {
    static constexpr double shortestMeasurable = 0.5; // seconds
    Stereo sound;
    sound.Resize(SamplesIn(shortestMeasurable));
    sound.Add(ReadSpeech(speech), 0);
    sound.Scale(FromDecibels(voiceLoudness - MeasureLoudness(sound).integrated));
    Limit(sound, ceiling, Ending::Fades);
    WriteOggFile("voice-" + speech.stem().string() + ".ogg", sound, speech.stem());
}

// Five rising ticks in turn, for as long as the summary's score counts.
void MakeScoreCounting(const Folders& folders) {
    static constexpr int kinds = 5;
    static constexpr int ticksOfEach = 4;
    static constexpr double tickSeconds = 0.1;
    Stereo sound;
    for (int tick = 0; tick < kinds * ticksOfEach; ++tick) {
        const std::string name = "score-count-" + std::to_string(tick / ticksOfEach + 1) + ".ogg";
        sound.Add(ReadOggFile(folders.sounds / name).left, tick * tickSeconds);
    }
    WriteOggFile("score-counting.ogg", sound, "score-counting");
}

} // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "rhythmmaker <folder of songs> <of sounds> <of spoken lines>: writes into the present "
                     "folder\n";
        return 2;
    }
    try {
        const Folders folders {arguments[1], arguments[2], arguments[3]};
        MakeSong(folders, "paper-boats", "river");
        MakeSong(folders, "kitchen-parade", "feast");
        MakeSong(folders, "night-bikes", "downhill");
        MakeTutorial(folders);
        MakeScoreCounting(folders);
        for (const auto& speech : std::filesystem::directory_iterator(folders.voice))
            MakeVoice(speech.path());
    } catch (const std::exception& mistake) {
        std::cerr << mistake.what() << '\n';
        return 1;
    }
}
