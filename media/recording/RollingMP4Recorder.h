#pragma once

#include "engine/async/Task.h"
#include "engine/video/MediaSink.h"
#include "engine/video/VideoFormat.h"

#include <deque>
#include <filesystem>
#include <memory>
#include <mutex>

class VideoWriter;

// Keeps the last minutes of a recording without ever encoding it anew. Several videos are written at once,
// each begun at a multiple of the same time. One that has become too old is thrown away, as long as there is
// a younger one; in the end the oldest is the result. Of recordings of 200 s, with a new video every 90 s
// that expires after 180 s, the last 110 s are kept.
class RollingMP4Recorder : public MediaSink {
public:
    // Throws if no file can be made. Times are in nanoseconds.
    RollingMP4Recorder(
        const VideoFormat& format, std::int64_t recorderExpiryTime, std::int64_t recorderSpawnInterval);
    ~RollingMP4Recorder() override;

    // Whether videos also come and go with the sound. A thread that mixes it has no time for that: then its
    // samples only reach the videos that are there. Set before there are any.
    bool soundChangesVideos = true;

    glm::ivec2 pictureSize() const override { return format_.size; }
    void AddPicture(std::shared_ptr<const VideoPicture> picture, std::int64_t nanoseconds) override;
    void AddSamples(std::span<const float> samples, std::int64_t nanoseconds) override;

    Task<std::filesystem::path> FinishWriting(); // once

    // Deletes what other runs of the program have left behind when they were killed. For a worker.
    static void RemoveAbandonedVideos();

private:
    struct RollingEntry {
        std::int64_t creationTime = 0;
        std::unique_ptr<VideoWriter> recorder;
    };

    void HandleRecordersBookkeeping(std::int64_t nanoseconds);
    void CreateRecorder(std::int64_t creationTime);
    std::unique_ptr<VideoWriter> TakeOldestRecorder();

    const VideoFormat format_;
    const std::int64_t expiryTime_;
    const std::int64_t spawnInterval_;

    std::mutex changeMutex_; // held as long as videos come and go
    std::int64_t nextSpawnTime_;
    std::deque<RollingEntry> rollingEntries_; // the oldest first
    std::mutex entriesMutex_;                 // only held for a moment, so that nobody has to wait long
};
