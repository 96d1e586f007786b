#include "engine/audio/StreamReader.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/SoundFile.h"
#include "engine/core/Log.h"

#include <algorithm>

static constexpr std::size_t samplesAhead = AudioMixer::sampleRate;

StreamReader::StreamReader(std::string file, std::int64_t firstSample)
    : file_(std::move(file)), firstSample_(firstSample), thread_([this] { Run(); }) {}

StreamReader::~StreamReader() {
    {
        std::lock_guard lock(mutex_);
        isStopping_ = true;
    }
    changed_.notify_all();
    thread_.join();
}

void StreamReader::Run() {
    try {
        ReadAhead();
    } catch (const std::exception& error) {
        LogUnplayable(file_, error);
    }
    std::lock_guard lock(mutex_);
    hasFinished_ = true;
    changed_.notify_all();
}

void StreamReader::ReadAhead() {
    SoundFile sound(file_);
    if (firstSample_ > 0)
        sound.Seek(firstSample_);
    for (bool isRoundEmpty = true;;) {
        std::vector<float> part = sound.Read();
        std::unique_lock lock(mutex_);
        changed_.wait(lock, [this] { return isStopping_ || sampleCount_ < samplesAhead; });
        if (isStopping_ || (part.empty() && isRoundEmpty))
            return;
        isRoundEmpty = part.empty();
        sampleCount_ += part.size() / 2;
        parts_.push_back(std::move(part));
        changed_.notify_all();
    }
}

SampleReader::Part StreamReader::Read(float* samples, std::size_t count, Blocking blocking) {
    std::unique_lock lock(mutex_);
    Part read;
    while (read.count < count) {
        if (blocking == Blocking::Yes)
            changed_.wait(lock, [this] { return !parts_.empty() || hasFinished_; });
        if (parts_.empty()) {
            read.endsLoop = hasFinished_;
            break;
        }
        const std::vector<float>& part = parts_.front();
        const std::size_t taken = std::min(count - read.count, part.size() / 2 - firstPartOffset_);
        std::copy_n(part.data() + firstPartOffset_ * 2, taken * 2, samples + read.count * 2);
        read.count += taken;
        firstPartOffset_ += taken;
        read.endsLoop = part.empty();
        if (firstPartOffset_ == part.size() / 2) {
            parts_.pop_front();
            firstPartOffset_ = 0;
        }
        if (read.endsLoop)
            break;
    }
    sampleCount_ -= read.count;
    changed_.notify_all();
    return read;
}
