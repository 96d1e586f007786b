#pragma once

#include "engine/async/Task.h"

#include <atomic>
#include <filesystem>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

class SampleReader;

// A sound that can be played any number of times at once. Asking for one returns at once, while a worker
// reads the file; effects are then kept in memory, long music is read while it plays. Every file is
// read once per World, however many ask for it. A missing or broken one is silent, and logged by name.
class AudioClip {
public:
    static std::shared_ptr<AudioClip> Load(const std::filesystem::path& file);
    // For those who want to know: once it is ready. Fails if it cannot be played.
    static Task<std::shared_ptr<AudioClip>> LoadAndCheck(std::filesystem::path file);

    // Interleaved stereo at the mixer's rate.
    AudioClip(std::string name, std::vector<float> samples);

    const std::string& name() const { return name_; }
    double length(); // in seconds; 0 if the file cannot be played
    bool IsReady() const { return isReady_; }

    // For those who play it. Whoever is first reads the file, the others wait.
    void Prepare();
    static std::unique_ptr<SampleReader> NewReader(std::shared_ptr<AudioClip> clip, std::int64_t firstSample);

private:
    explicit AudioClip(const std::filesystem::path& file);

    void ReadFile();

    const std::string name_;
    const std::string file_;
    std::once_flag wasRead_;
    std::atomic<bool> isReady_ = false;

    // Fixed once it is ready.
    double length_ = 0;
    bool isStreamed_ = false;
    std::vector<float> samples_;
};

// One of the application's own sounds: `Sound("coin")`.
std::shared_ptr<AudioClip> Sound(std::string_view name);
