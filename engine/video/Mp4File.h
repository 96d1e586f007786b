#pragma once

#include "engine/video/SoundEncoder.h"
#include "engine/video/VideoEncoder.h"

#include <filesystem>
#include <optional>

// An MP4 file that is being written. Everything happens at once, and so belongs on a thread of its own.
class Mp4File {
public:
    Mp4File(const std::filesystem::path& file, const VideoFormat& format);

    void Add(const std::shared_ptr<const VideoPicture>& picture, std::int64_t nanoseconds);
    void Add(std::span<const float> samples, std::int64_t nanoseconds);
    void Finish();

private:
    AVStream* AddStream(const AVCodecContext& codec);
    PacketHandler WriteTo(AVStream* stream, const AVCodecContext& codec);

    struct Closer {
        void operator()(AVFormatContext* output) const;
    };

    VideoEncoder pictures_;
    std::optional<SoundEncoder> sound_;
    std::unique_ptr<AVFormatContext, Closer> output_;
    AVStream* pictureStream_ = nullptr;
    AVStream* soundStream_ = nullptr;
    std::int64_t end_ = 0; // of the last picture
    const std::int64_t pictureNanoseconds_;
};
