#include "engine/audio/AudioClip.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/SoundFile.h"
#include "engine/audio/StreamReader.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Threads.h"
#include "engine/core/UnusedAssets.h"
#include "engine/core/World.h"

#include <algorithm>
#include <map>
#include <span>

static constexpr double longestInMemory = 20; // seconds, 8 MB

namespace {

// By the names of their files.
struct LoadedClips : std::map<std::string, std::shared_ptr<AudioClip>> {
    LoadedClips() {
        World& world = World::Current();
        world.services.Get<UnusedAssets>().freeing.Subscribe(world.lifetime(),
            [this] { std::erase_if(*this, [](const auto& clip) { return clip.second.use_count() == 1; }); });
    }
};

} // namespace

std::shared_ptr<AudioClip> AudioClip::Load(const std::filesystem::path& file) {
    std::shared_ptr<AudioClip>& clip = World::Current().services.Get<LoadedClips>()[file.string()];
    if (!clip) {
        clip.reset(new AudioClip(file));
        RunOnWorker([clip = clip] { clip->Prepare(); });
    }
    return clip;
}

Task<std::shared_ptr<AudioClip>> AudioClip::LoadAndCheck(std::filesystem::path file) {
    std::shared_ptr<AudioClip> clip = Load(file);
    co_await OnWorker();
    if (clip->length() == 0)
        throw std::runtime_error(file.string() + " cannot be played");
    co_return clip;
}

AudioClip::AudioClip(const std::filesystem::path& file) : name_(file.stem()), file_(file) {}

AudioClip::AudioClip(std::string name, std::vector<float> samples)
    : name_(std::move(name)),
      isReady_(true),
      length_(double(samples.size() / 2) / AudioMixer::sampleRate),
      samples_(std::move(samples)) {}

double AudioClip::length() {
    Prepare();
    return length_;
}

void AudioClip::Prepare() {
    if (isReady_)
        return;
    std::call_once(wasRead_, [this] {
        try {
            ReadFile();
        } catch (const std::exception& error) {
            LogUnplayable(file_, error);
        }
        isReady_ = true;
    });
}

void AudioClip::ReadFile() {
    SoundFile sound(file_);
    isStreamed_ = sound.length() > longestInMemory;
    if (isStreamed_) {
        length_ = sound.length();
        return;
    }
    for (std::vector<float> part = sound.Read(); !part.empty(); part = sound.Read())
        samples_.insert(samples_.end(), part.begin(), part.end());
    samples_.shrink_to_fit();
    length_ = double(samples_.size() / 2) / AudioMixer::sampleRate;
}

namespace {

class MemoryReader : public SampleReader {
public:
    MemoryReader(std::shared_ptr<AudioClip> clip, std::span<const float> samples, std::size_t position)
        : clip_(std::move(clip)), samples_(samples), position_(std::min(position, samples.size() / 2)) {}

    Part Read(float* samples, std::size_t count, Blocking) override {
        const std::size_t left = samples_.size() / 2 - position_;
        const Part part {std::min(count, left), count >= left};
        std::copy_n(samples_.data() + position_ * 2, part.count * 2, samples);
        position_ = part.endsLoop ? 0 : position_ + part.count;
        return part;
    }

private:
    std::shared_ptr<AudioClip> clip_;
    std::span<const float> samples_;
    std::size_t position_;
};

} // namespace

std::unique_ptr<SampleReader> AudioClip::NewReader(
    std::shared_ptr<AudioClip> clip, std::int64_t firstSample) {
    if (clip->isStreamed_)
        return std::make_unique<StreamReader>(clip->file_, firstSample);
    const std::span<const float> samples = clip->samples_;
    return std::make_unique<MemoryReader>(std::move(clip), samples, std::size_t(firstSample));
}

std::shared_ptr<AudioClip> Sound(std::string_view name) {
    return AudioClip::Load(AssetFile("sounds/" + std::string(name) + ".ogg"));
}
