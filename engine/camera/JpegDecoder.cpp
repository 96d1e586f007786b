#include "engine/camera/JpegDecoder.h"

#include "engine/audio/Libav.h"
#include "engine/video/DecodedPicture.h"

#include <cstring>

JpegDecoder::JpegDecoder()
    : decoder_(avcodec_alloc_context3(avcodec_find_decoder(AV_CODEC_ID_MJPEG)), LibavDeleter()) {
    CheckLibav(avcodec_open2(decoder_.get(), nullptr, nullptr), "Cannot unpack the camera's pictures");
}

std::optional<JpegDecoder::Result> JpegDecoder::Decode(std::span<const std::uint8_t> bytes) {
    // A copy, since the decoder reads a little beyond the end.
    const Libav<AVPacket> packet(av_packet_alloc());
    CheckLibav(av_new_packet(packet.get(), int(bytes.size())), "No memory for a camera's picture");
    std::memcpy(packet->data, bytes.data(), bytes.size());

    const std::shared_ptr<AVFrame> frame(av_frame_alloc(), LibavDeleter());
    if (avcodec_send_packet(decoder_.get(), packet.get()) < 0
        || avcodec_receive_frame(decoder_.get(), frame.get()) < 0)
        return {};
    const std::optional<YuvPicture> picture = ViewOf(*frame);
    return picture ? std::optional<Result>({*picture, frame}) : std::nullopt;
}
