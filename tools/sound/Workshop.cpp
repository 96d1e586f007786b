#include "Workshop.h"

#include "BeatList.h"
#include "Effects.h"
#include "Mastering.h"
#include "OggFile.h"
#include "SongPlayer.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <fstream>
#include <thread>

namespace {

std::string Write(const std::filesystem::path& output, const std::string& name, const std::string& title,
    const Stereo& sound) {
    WriteOggFile(output / (name + ".ogg"), sound, title);
    const Loudness loudness = MeasureLoudness(sound);
    char figures[160];
    std::snprintf(figures, sizeof figures, "%-24s %7.2f s  %6.1f LUFS  %6.1f LUFS momentary  %6.1f dB peak\n",
        name.c_str(), SecondsOf(sound.Size()), loudness.integrated, loudness.momentary, TruePeak(sound));
    return figures;
}

std::string MakeSong(const std::filesystem::path& text, const std::filesystem::path& output) {
    const Song song = ReadSong(text);
    std::string figures;
    for (const auto& [layer, recording] : PlaySong(song))
        figures += Write(output, layer.empty() ? song.name : song.name + "-" + layer, song.title, recording);
    const auto guides = [](const Track& track) { return track.guide; };
    if (std::any_of(song.tracks.begin(), song.tracks.end(), guides)) {
        std::ofstream file(output / (song.name + ".beats.txt"));
        file.exceptions(std::ios::failbit | std::ios::badbit);
        file << BeatList(song) << std::flush;
    }
    return figures;
}

} // namespace

std::vector<Job> AllJobs(const std::filesystem::path& songs) {
    std::vector<std::filesystem::path> texts;
    for (const auto& entry : std::filesystem::directory_iterator(songs))
        if (entry.path().extension() == ".song")
            texts.push_back(entry.path());
    std::sort(texts.begin(), texts.end());

    // Songs come first: the longest jobs must not be left for the end.
    std::vector<Job> jobs;
    for (const auto& text : texts)
        jobs.push_back(
            {text.stem(), text.stem(), [text](const auto& output) { return MakeSong(text, output); }});
    for (const auto& [source, effects] : AllEffects())
        for (const Effect& effect : effects)
            jobs.push_back({effect.name, source, [effect](const auto& output) {
                                return Write(output, effect.name, effect.name, MakeEffect(effect));
                            }});
    return jobs;
}

std::vector<std::string> RunJobs(const std::vector<Job>& jobs, const std::filesystem::path& output) {
    std::filesystem::create_directories(output);
    std::vector<std::string> figures(jobs.size());
    std::vector<std::exception_ptr> failures(jobs.size());
    std::atomic<std::size_t> next = 0;
    {
        std::vector<std::jthread> workers;
        for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i)
            workers.emplace_back([&] {
                for (std::size_t job = next++; job < jobs.size(); job = next++) {
                    try {
                        figures[job] = jobs[job].make(output);
                    } catch (...) {
                        failures[job] = std::current_exception();
                    }
                }
            });
    }
    for (const std::exception_ptr& failure : failures)
        if (failure)
            std::rethrow_exception(failure);
    return figures;
}
