#include "Mastering.h"
#include "OggFile.h"
#include "Score.h"
#include "Workshop.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iterator>
#include <numeric>

static const std::filesystem::path songs = "tools/sound/music", sounds = "build/assets/sounds";

static bool Loops(const std::string& name) {
    return name == "home" || name.starts_with("play-") || name == "rotor" || name == "belt";
}

// How far the wave jumps from the end to the beginning, against its largest jump near by.
static bool ClicksWhereItStartsAgain(const Mono& side) {
    const auto around = std::ptrdiff_t(SamplesIn(0.05));
    Mono seam(side.end() - around, side.end());
    seam.insert(seam.end(), side.begin(), side.begin() + around);
    std::adjacent_difference(seam.begin(), seam.end(), seam.begin());
    const auto smaller = [](float a, float b) { return std::abs(a) < std::abs(b); };
    return std::max_element(seam.begin() + 1, seam.end(), smaller) - seam.begin() == around;
}

// What every listener would notice, measured on the files as a player decodes them.
TEST(Sounds, AreAudibleAndClean) {
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator(sounds)) {
        if (entry.path().extension() != ".ogg")
            continue;
        ++count;
        const std::string name = entry.path().stem();
        const Stereo sound = ReadOggFile(entry.path());
        EXPECT_GT(MeasureLoudness(sound).momentary, -40) << name;
        EXPECT_LT(TruePeak(sound), -1) << name;
        for (const Mono* side : {&sound.left, &sound.right}) {
            const double sum = std::accumulate(side->begin(), side->end(), 0.0);
            EXPECT_LT(std::abs(sum / double(side->size())), 0.001) << name << " is off its middle";
            if (Loops(name))
                EXPECT_FALSE(ClicksWhereItStartsAgain(*side)) << name;
            else
                EXPECT_LT(std::abs(side->back()), 0.002) << name << " breaks off at its end";
        }
    }
    EXPECT_GT(count, 100);
}

TEST(Sounds, OfOneSongStayTogether) {
    for (const auto& entry : std::filesystem::directory_iterator(songs)) {
        const Song song = ReadSong(entry.path());
        const std::size_t length = ReadOggFile(sounds / (song.name + ".ogg")).Size();
        for (const Track& track : song.tracks)
            if (!track.layer.empty())
                EXPECT_EQ(ReadOggFile(sounds / (song.name + "-" + track.layer + ".ogg")).Size(), length)
                    << song.name;
    }
}

TEST(Sounds, ThatDoNotFitOnTheDiskAreAFailure) {
    Stereo sound;
    sound.Resize(SamplesIn(0.1));
    EXPECT_THROW(WriteOggFile("/dev/full", sound, "cut off"), std::runtime_error);
}

TEST(Sounds, ReportWhereASongHasAMistake) {
    const std::filesystem::path path = std::filesystem::temp_directory_path() / "zumalo-mistake.song";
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
    EXPECT_NE(mistakeIn("meldoy | c5 |").find("line 4"), std::string::npos);
    EXPECT_NE(mistakeIn("melody | c5 | h5 |").find("section one, bar 2"), std::string::npos);
    std::filesystem::remove(path);
}
