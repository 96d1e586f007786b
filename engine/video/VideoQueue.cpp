#include "engine/video/VideoQueue.h"

#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <limits>

static constexpr std::size_t picturesAhead = 4;
static constexpr std::size_t samplesAhead = AudioMixer::sampleRate / 4 * 2;
static constexpr std::size_t mostSamples = AudioMixer::sampleRate * 30 * 2; // a still picture can last long

// Frames that bring the time wait for what is late, but not for a slow server.
static constexpr std::chrono::seconds longestWait {300}; // for a decoder that hangs, not for one that is slow

// ---- For players -------------------------------------------------------------------------------------

std::optional<VideoInfo> VideoQueue::info() const {
    std::lock_guard lock(mutex_);
    return info_;
}

std::string VideoQueue::error() const {
    std::lock_guard lock(mutex_);
    return error_;
}

void VideoQueue::Stop() {
    std::lock_guard lock(mutex_);
    isStopping_ = true;
    changed_.notify_all();
}

void VideoQueue::SetLooping(bool isLooping) {
    std::lock_guard lock(mutex_);
    isLooping_ = isLooping;
    changed_.notify_all();
}

int VideoQueue::SeekTo(double seconds) {
    std::lock_guard lock(mutex_);
    wantedSeek_ = {++lastSeek_, seconds};
    changed_.notify_all();
    return lastSeek_;
}

Libav<AVFrame> VideoQueue::TakePicture(int seek, double time, Blocking blocking) {
    std::unique_lock lock(mutex_);
    const auto isDue = [&] {
        const Picture& next = pictures_.front();
        return seek == seek_ ? next.time <= time : next.isFirstAfterSeek;
    };
    const auto isDecided = [&] {
        return (seek == seek_ && (!pictures_.empty() || hasEnded_)) || isStopping_ || !error_.empty();
    };
    Libav<AVFrame> picture;
    do {
        for (; !pictures_.empty() && isDue(); pictures_.pop_front())
            picture = std::move(pictures_.front().frame);
        changed_.notify_all();
    } while (blocking == Blocking::Yes && !isDecided() && changed_.wait_for(lock, longestWait, isDecided));
    return picture;
}

SampleReader::Part VideoQueue::TakeSound(int seek, float* samples, std::size_t count, Blocking blocking) {
    std::unique_lock lock(mutex_);
    const auto isOver = [&] { return seek < seek_ || isStopping_ || !error_.empty(); };
    const auto canAnswer = [&] { return isOver() || (seek == seek_ && (!sound_.empty() || hasEnded_)); };
    SampleReader::Part part;
    while (part.count < count) {
        if (blocking == Blocking::Yes)
            changed_.wait_for(lock, longestWait, canAnswer);
        if (!canAnswer())
            break;
        part.endsLoop = isOver() || sound_.empty();
        if (part.endsLoop)
            break;
        const std::size_t taken = std::min(count - part.count, sound_.size() / 2);
        const auto end = sound_.begin() + std::ptrdiff_t(taken * 2);
        std::copy(sound_.begin(), end, samples + part.count * 2);
        sound_.erase(sound_.begin(), end);
        part.count += taken;
        changed_.notify_all();
    }
    return part;
}

std::optional<double> VideoQueue::TakeNewLoop(double time) {
    std::lock_guard lock(mutex_);
    if (newLoops_.empty() || newLoops_.front() > time)
        return {};
    const double start = newLoops_.front();
    newLoops_.pop_front();
    return start;
}

// ---- For the decoder ---------------------------------------------------------------------------------

bool VideoQueue::HasWork() const {
    if (CanSeek())
        return true;
    if (hasEnded_)
        return isLooping_;
    return sound_.size() < samplesAhead || (pictures_.size() < picturesAhead && sound_.size() < mostSamples);
}

bool VideoQueue::WaitForWork() {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [this] { return isStopping_ || HasWork(); });
    hasEnded_ &= wantedSeek_.has_value();
    return !isStopping_;
}

std::optional<double> VideoQueue::BeginSeek() {
    std::lock_guard lock(mutex_);
    if (!CanSeek())
        return {};
    seek_ = wantedSeek_->number;
    seekStart_ = wantedSeek_->seconds;
    wantedSeek_.reset();
    hasFirstPicture_ = false;
    hasEnded_ = false;
    std::erase_if(pictures_, [](const Picture& picture) { return !picture.isFirstAfterSeek; });
    for (Picture& unseen : pictures_)
        unseen.time = -std::numeric_limits<double>::infinity();
    sound_.clear();
    newLoops_.clear();
    return seekStart_;
}

void VideoQueue::AddPicture(Libav<AVFrame> frame, double time, const VideoInfo& info) {
    std::lock_guard lock(mutex_);
    const bool isFirst = !hasFirstPicture_;
    pictures_.push_back({std::move(frame), isFirst ? seekStart_ : time, isFirst});
    hasFirstPicture_ = true;
    info_ = info;
    changed_.notify_all();
}

void VideoQueue::AddSound(std::vector<float>& samples) {
    std::lock_guard lock(mutex_);
    sound_.insert(sound_.end(), samples.begin(), samples.end());
    samples.clear();
    changed_.notify_all();
}

void VideoQueue::EndLoop(double time) {
    std::lock_guard lock(mutex_);
    newLoops_.push_back(time);
    hasEnded_ = !isLooping_;
    changed_.notify_all();
}

void VideoQueue::Fail(const std::string& reason) {
    std::lock_guard lock(mutex_);
    error_ = reason;
    changed_.notify_all();
}
