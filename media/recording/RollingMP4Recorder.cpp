/*
 * Writes the same pictures and sound into several videos with different beginnings, so that an old
 * beginning can be dropped. Pictures, and sound if allowed, first pass the bookkeeping, which
 * begins a new video or drops old ones, and then go to each video with the time counted from its
 * own start. FinishWriting keeps the oldest video and drops the others. Where both mutexes are
 * needed, changeMutex_ is locked first and entriesMutex_ inside it.
 */
#include "media/recording/RollingMP4Recorder.h"

#include "engine/core/DataFolder.h"
#include "engine/core/Guid.h"
#include "engine/core/Log.h"
#include "engine/video/VideoWriter.h"

#include <chrono>
#include <limits>
#include <stdexcept>

static constexpr std::int64_t never = std::numeric_limits<std::int64_t>::max();

static std::filesystem::path UnfinishedVideos() { return CacheFolder() / "Recordings"; }

RollingMP4Recorder::RollingMP4Recorder(
    const VideoFormat& format, std::int64_t recorderExpiryTime, std::int64_t recorderSpawnInterval)
    : format_(format),
      expiryTime_(recorderExpiryTime),
      spawnInterval_(recorderSpawnInterval),
      nextSpawnTime_(recorderSpawnInterval) {
    CreateRecorder(0);
}

RollingMP4Recorder::~RollingMP4Recorder() = default;

void RollingMP4Recorder::AddPicture(std::shared_ptr<const VideoPicture> picture, std::int64_t nanoseconds) {
    HandleRecordersBookkeeping(nanoseconds);
    // Locked after the bookkeeping, which takes the same mutex itself when videos change and would
    // otherwise deadlock.
    std::lock_guard lock(entriesMutex_);
    for (const RollingEntry& entry : rollingEntries_)
        entry.recorder->AddPicture(picture, nanoseconds - entry.creationTime);
}

// What sounded before a video began, that video leaves out itself.
void RollingMP4Recorder::AddSamples(std::span<const float> samples, std::int64_t nanoseconds) {
    if (soundChangesVideos)
        HandleRecordersBookkeeping(nanoseconds);
    std::lock_guard lock(entriesMutex_);
    for (const RollingEntry& entry : rollingEntries_)
        entry.recorder->AddSamples(samples, nanoseconds - entry.creationTime);
}

void RollingMP4Recorder::HandleRecordersBookkeeping(std::int64_t nanoseconds) {
    std::lock_guard lock(changeMutex_);
    if (nanoseconds >= nextSpawnTime_) {
        // Keeps to multiples of the interval however late the call is: with 90 s, due at 180 s and
        // called at 400 s, late is 40 s and the next video is due at 450 s. The minimum below
        // keeps the sum from overflowing.
        const std::int64_t late = (nanoseconds - nextSpawnTime_) % spawnInterval_;
        nextSpawnTime_ = nanoseconds + std::min(never - nanoseconds, spawnInterval_ - late);
        // The due time has moved on already, so a failure isn't repeated with each picture.
        RunGuarded([&] { CreateRecorder(nanoseconds); }); // if it can't be made, the others go on
    }
    while (rollingEntries_.size() > 1 && rollingEntries_.front().creationTime < nanoseconds - expiryTime_)
        TakeOldestRecorder();
}

void RollingMP4Recorder::CreateRecorder(std::int64_t creationTime) {
    std::filesystem::create_directories(UnfinishedVideos());
    auto recorder = std::make_unique<VideoWriter>(UnfinishedVideos() / (MakeGuid() + ".mp4"), format_);
    std::lock_guard lock(entriesMutex_);
    rollingEntries_.push_back({creationTime, std::move(recorder)});
}

// Unless it is finished, nothing is left of its video.
std::unique_ptr<VideoWriter> RollingMP4Recorder::TakeOldestRecorder() {
    std::lock_guard lock(entriesMutex_);
    // Handed out so that the caller destroys it after entriesMutex_ is released, and pictures
    // needn't wait for its clean-up.
    std::unique_ptr<VideoWriter> oldest = std::move(rollingEntries_.front().recorder);
    rollingEntries_.pop_front();
    return oldest;
}

Task<std::filesystem::path> RollingMP4Recorder::FinishWriting() {
    std::lock_guard lock(changeMutex_);
    if (rollingEntries_.empty())
        throw std::logic_error("A recording can be stopped only once");
    // Keeps later pictures from beginning another video; they then find no entries and are
    // ignored.
    nextSpawnTime_ = never;
    const std::unique_ptr<VideoWriter> oldest = TakeOldestRecorder();
    while (!rollingEntries_.empty())
        TakeOldestRecorder();
    return oldest->Finish();
}

// A video that is being made changes all the time.
void RollingMP4Recorder::RemoveAbandonedVideos() {
    std::error_code ignored; // another run may be faster, or the folder is missing
    for (const auto& video : std::filesystem::directory_iterator(UnfinishedVideos(), ignored))
        if (video.last_write_time(ignored)
            < std::filesystem::file_time_type::clock::now() - std::chrono::hours(1))
            std::filesystem::remove(video, ignored);
}
