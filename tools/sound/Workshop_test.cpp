#include "Mastering.h"
#include "OggFile.h"
#include "Score.h"
#include "Workshop.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iostream>
#include <iterator>
#include <numeric>

namespace {

int failures = 0;

bool Loops(const std::string& name) {
    return name == "home" || name.starts_with("play-") || name == "rotor" || name == "belt";
}

void Expect(bool holds, const std::string& what) {
    if (holds)
        return;
    std::cerr << what << '\n';
    ++failures;
}

std::string BytesOf(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// What every listener would notice, measured on the files as a player decodes them.
void CheckSound(const std::string& name, const Stereo& sound) {
    Expect(MeasureLoudness(sound).momentary > -40, name + " is hardly audible");
    Expect(TruePeak(sound) < -1, name + " is too hot for some converters");
    for (const Mono* side : {&sound.left, &sound.right}) {
        const double mean =
            std::accumulate(side->begin(), side->end(), 0.0) / static_cast<double>(side->size());
        Expect(std::abs(mean) < 0.001, name + " is off its middle");
        if (!Loops(name)) {
            Expect(std::abs(side->back()) < 0.002, name + " breaks off at its end");
            continue;
        }
        const std::size_t around = SamplesIn(0.05);
        Mono seam(side->end() - static_cast<std::ptrdiff_t>(around), side->end());
        seam.insert(seam.end(), side->begin(), side->begin() + static_cast<std::ptrdiff_t>(around));
        std::adjacent_difference(seam.begin(), seam.end(), seam.begin());
        const auto smaller = [](float a, float b) { return std::abs(a) < std::abs(b); };
        Expect(std::max_element(seam.begin() + 1, seam.end(), smaller) - seam.begin()
                != static_cast<std::ptrdiff_t>(around),
            name + " clicks where it starts again");
    }
}

void CheckSongs(const std::filesystem::path& songs, const std::filesystem::path& output) {
    for (const auto& entry : std::filesystem::directory_iterator(songs)) {
        const Song song = ReadSong(entry.path());
        const std::size_t length = ReadOggFile(output / (song.name + ".ogg")).Size();
        for (const Track& track : song.tracks)
            if (!track.layer.empty())
                Expect(ReadOggFile(output / (song.name + "-" + track.layer + ".ogg")).Size() == length,
                    song.name + ": a layer drifts away from the rest");
    }
}

void CheckMistakesAreFound(const std::filesystem::path& output) {
    const auto path = output / "mistake.song";
    const auto mistakeIn = [&](const std::string& bars) -> std::string {
        std::ofstream(path) << "track melody marimba\nsection one\nchords | C | G |\n"
                            << bars << "\nform one\n";
        try {
            const Song song = ReadSong(path);
            NotesOf(song, song.tracks.front());
        } catch (const std::exception& mistake) {
            return mistake.what();
        }
        return "none";
    };
    for (const auto& [bars, place] :
        {std::pair("meldoy | c5 |", "line 4"), std::pair("melody | c5 | h5 |", "section one, bar 2")})
        Expect(mistakeIn(bars).find(place) != std::string::npos,
            std::string(bars) + " is reported as: " + mistakeIn(bars));
}

} // namespace

int main(int, char** arguments) {
    const std::filesystem::path songs = arguments[1];
    const auto output = std::filesystem::temp_directory_path() / "soundmaker-test";
    std::filesystem::remove_all(output);

    std::vector<Job> jobs = AllJobs(songs);
    RunJobs(jobs, output / "all");
    for (const auto& entry : std::filesystem::directory_iterator(output / "all")) {
        const std::string name = entry.path().stem().string();
        if (entry.path().extension() == ".ogg")
            CheckSound(name, ReadOggFile(entry.path()));
    }
    CheckSongs(songs, output / "all");

    std::erase_if(jobs, [](const Job& job) { return job.name != "summary" && job.name != "applause-short"; });
    RunJobs(jobs, output / "again");
    for (const auto& entry : std::filesystem::directory_iterator(output / "again"))
        Expect(BytesOf(entry.path()) == BytesOf(output / "all" / entry.path().filename()),
            entry.path().stem().string() + " differs from run to run");
    CheckMistakesAreFound(output);
    std::filesystem::remove_all(output);
    return failures == 0 ? 0 : 1;
}
