#pragma once

#include "engine/audio/Libav.h"
#include "engine/video/VideoFormat.h"

#include <cstdint>
#include <functional>
#include <memory>

class VideoPicture;

using PacketHandler = std::function<void(AVPacket&)>;

// Hands a frame to an encoder and on what comes out; without a frame, all that is still in there.
void EncodeFrame(AVCodecContext& codec, const AVFrame* frame, const PacketHandler& handle);

// Encodes pictures as H.264, on the graphics card where that has proved to work, otherwise with x264.
class VideoEncoder {
public:
    explicit VideoEncoder(const VideoFormat& format);

    const AVCodecContext& codec() const { return *codec_; }

    void Encode(const std::shared_ptr<const VideoPicture>& picture, std::int64_t nanoseconds,
        const PacketHandler& handle);
    void Finish(const PacketHandler& handle) { EncodeFrame(*codec_, nullptr, handle); }

    // Encodes a few pictures and looks at them, for drivers promise more than they keep.
    static bool Works(const char* encoderName);

private:
    VideoEncoder(const VideoFormat& format, const char* encoderName) : format_(format) { Open(encoderName); }

    void Open(const char* name);
    void OpenGraphicsCard();
    Libav<AVFrame> OnGraphicsCard(Libav<AVFrame> frame) const;

    VideoFormat format_;
    Libav<AVCodecContext> codec_;
    std::int64_t lastTime_ = -1;
    std::int64_t nextKeyFrame_ = 0;
};
