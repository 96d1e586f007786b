#pragma once

#include "engine/video/SoundTimeline.h"
#include "engine/video/VideoEncoder.h"

// Encodes sound as AAC.
class SoundEncoder {
public:
    explicit SoundEncoder(const VideoFormat& format);

    const AVCodecContext& codec() const { return *codec_; }

    void Encode(std::span<const float> samples, std::int64_t nanoseconds, const PacketHandler& handle);

    // Fills up with silence to that time.
    void Finish(std::int64_t nanoseconds, const PacketHandler& handle);

private:
    void EncodeFrames(std::size_t smallestFrame, const PacketHandler& handle);

    Libav<AVCodecContext> codec_;
    SoundTimeline timeline_;
    std::int64_t position_ = 0;
};
