#pragma once

#include "engine/async/Task.h"
#include "engine/video/MediaSink.h"

#include <filesystem>

struct VideoFormat {
    glm::ivec2 size {0}; // even numbers
    float frameRate = 30;
    int videoBitRate = 2'000'000;
    float keyFrameSeconds = 2;
    int sampleRate = 48'000; // 0 for a silent film
    int channelCount = 2;
    int audioBitRate = 96'000;
};

// Writes an MP4 file (H.264 and AAC). Adding returns at once; threads of the writer's own encode. The
// file has a temporary name beside the final one until it is complete, so that no stump ever counts as
// a film. Several writers may run at once, and may share pictures.
class VideoWriter : public MediaSink {
public:
    // Throws if the file cannot be made.
    VideoWriter(std::filesystem::path file, const VideoFormat& format);

    // Without Finish, nothing is left of the file.
    ~VideoWriter() override;

    glm::ivec2 pictureSize() const override;

    // Times before 0 or before the last one are ignored. After an error (a full disk) nothing more is
    // taken, and Finish tells.
    void AddPicture(std::shared_ptr<const VideoPicture> picture, std::int64_t nanoseconds) override;
    void AddSamples(std::span<const float> samples, std::int64_t nanoseconds) override;

    // The complete file, under its name. Fails with a clear text if something went wrong on the way.
    Task<std::filesystem::path> Finish();

private:
    class Work;
    std::shared_ptr<Work> work_;
};
