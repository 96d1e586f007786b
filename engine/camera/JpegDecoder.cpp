#include "engine/camera/JpegDecoder.h"

#include "engine/video/DecodedPicture.h"

#include <cstring>
#include <new>

extern "C" {
#include <libavcodec/avcodec.h>
}

JpegDecoder::JpegDecoder()
    : decoder_(avcodec_alloc_context3(avcodec_find_decoder(AV_CODEC_ID_MJPEG)),
        [](AVCodecContext* decoder) { avcodec_free_context(&decoder); }),
      packet_(av_packet_alloc(), [](AVPacket* packet) { av_packet_free(&packet); }) {
    if (!decoder_ || !packet_ || avcodec_open2(decoder_.get(), nullptr, nullptr) < 0)
        throw std::bad_alloc();
}

std::optional<JpegDecoder::Result> JpegDecoder::Decode(std::span<const std::uint8_t> bytes) {
    // A copy, since the decoder reads a little beyond the end.
    if (av_new_packet(packet_.get(), int(bytes.size())) < 0)
        return {};
    std::memcpy(packet_->data, bytes.data(), bytes.size());
    const int error = avcodec_send_packet(decoder_.get(), packet_.get());
    av_packet_unref(packet_.get());
    if (error < 0)
        return {};

    const std::shared_ptr<AVFrame> frame(av_frame_alloc(), [](AVFrame* unused) { av_frame_free(&unused); });
    if (!frame || avcodec_receive_frame(decoder_.get(), frame.get()) < 0)
        return {};
    const std::optional<YuvPicture> picture = ViewOf(*frame);
    return picture ? std::optional<Result>({*picture, frame}) : std::nullopt;
}
