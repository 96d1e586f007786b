#pragma once

#include "engine/async/Task.h"
#include "engine/video/MediaSink.h"
#include "engine/video/VideoFormat.h"

#include <filesystem>

// Writes an MP4 file (H.264 and AAC). Adding returns at once; a thread of the writer's own encodes. The
// file has a temporary name beside the final one until it is complete, so that no stump ever counts as
// a video. Several writers may run at once, and may share pictures.
class VideoWriter : public MediaSink {
public:
    // Throws if the file cannot be made.
    VideoWriter(std::filesystem::path file, const VideoFormat& format);

    // Without Finish, nothing is left of the file.
    ~VideoWriter() override;

    glm::ivec2 pictureSize() const override;

    // Pictures that don't come after the one before are left out, and so is sound before 0.
    void AddPicture(std::shared_ptr<const VideoPicture> picture, std::int64_t nanoseconds) override;
    void AddSamples(std::span<const float> samples, std::int64_t nanoseconds) override;

    // The complete file, under its name. If something went wrong on the way, such as a full disk, it fails
    // with a text that says so. The writer itself may go meanwhile.
    Task<std::filesystem::path> Finish();

private:
    class Work;
    std::shared_ptr<Work> work_;
    bool isFinishing_ = false;
};
