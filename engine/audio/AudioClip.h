#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AudioData;

// A sound that can be played any number of times at once. Asking for one returns at once, while a worker
// reads the file; effects are then kept in memory, long music is read while it plays. Every file is
// read once per World, however many ask for it. A missing or broken one is silent, and logged by name.
class AudioClip {
public:
    static std::shared_ptr<AudioClip> Load(const std::filesystem::path& file);

    // Interleaved stereo at the mixer's rate.
    explicit AudioClip(std::string name, std::vector<float> samples);
    ~AudioClip();

    const std::string& name() const { return name_; }
    double length() const; // in seconds; 0 if the file cannot be played
    bool IsReady() const;  // can sound without delay

    const std::shared_ptr<AudioData>& data() const { return data_; }

private:
    explicit AudioClip(const std::filesystem::path& file);

    std::string name_;
    std::shared_ptr<AudioData> data_;
};

// One of the application's own sounds: `Sound("coin")`.
std::shared_ptr<AudioClip> Sound(std::string_view name);
