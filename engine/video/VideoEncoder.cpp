#include "engine/video/VideoEncoder.h"

#include "engine/video/VideoPicture.h"

extern "C" {
#include <libavutil/hwcontext.h>
#include <libavutil/opt.h>
}

#include <cstring>
#include <stdexcept>

static constexpr AVRational timeBase {1, 90'000};
static constexpr const char* processorEncoder = "libx264";

void EncodeFrame(AVCodecContext& codec, const AVFrame* frame, const PacketHandler& handle) {
    CheckLibav(avcodec_send_frame(&codec, frame), "Cannot encode");
    const Libav<AVPacket> packet(av_packet_alloc());
    while (true) {
        const int result = avcodec_receive_packet(&codec, packet.get());
        if (result == AVERROR(EAGAIN) || result == AVERROR_EOF)
            return;
        CheckLibav(result, "Cannot encode");
        handle(*packet);
        av_packet_unref(packet.get());
    }
}

static const char* FindWorkingHardware() {
    for (const char* name : {"h264_nvenc", "h264_vaapi"})
        if (VideoEncoder::Works(name))
            return name;
    return nullptr;
}

VideoEncoder::VideoEncoder(const VideoFormat& format) : format_(format) {
    static const char* const hardware = FindWorkingHardware();
    try {
        Open(hardware ? hardware : processorEncoder);
    } catch (const std::exception&) {
        if (!hardware)
            throw;
        Open(processorEncoder); // some cards take no more than a few videos at once
    }
}

void VideoEncoder::Open(const char* name) {
    const AVCodec* encoder = avcodec_find_encoder_by_name(name);
    if (!encoder)
        throw std::runtime_error(std::string("There is no encoder ") + name);
    codec_.reset(avcodec_alloc_context3(encoder));
    codec_->width = format_.size.x;
    codec_->height = format_.size.y;
    codec_->time_base = timeBase;
    codec_->framerate = av_d2q(double(format_.frameRate), 1000);
    codec_->bit_rate = format_.videoBitRate;
    codec_->rc_max_rate = 2 * codec_->bit_rate; // what moves a lot may take more for a moment
    codec_->rc_buffer_size = int(2 * codec_->bit_rate);
    codec_->gop_size = int(10 * format_.keyFrameSeconds * format_.frameRate); // we say when, by the clock
    codec_->pix_fmt = AV_PIX_FMT_YUV420P;
    codec_->color_range = AVCOL_RANGE_MPEG;
    codec_->colorspace = AVCOL_SPC_SMPTE170M;
    codec_->color_primaries = AVCOL_PRI_BT709;
    codec_->color_trc = AVCOL_TRC_BT709;
    codec_->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    if (std::strcmp(name, processorEncoder) == 0) {
        codec_->thread_count = 2; // the game needs the others
        av_opt_set(codec_->priv_data, "preset", "superfast", 0);
    }
    av_opt_set(codec_->priv_data, "forced-idr", "1", 0); // a player can begin at every key frame
    if (std::strcmp(name, "h264_vaapi") == 0)
        OpenGraphicsCard();
    CheckLibav(
        avcodec_open2(codec_.get(), encoder, nullptr), std::string("Cannot start the encoder ") + name);
}

// This kind of encoder only takes pictures that are already in the graphics card's memory.
void VideoEncoder::OpenGraphicsCard() {
    AVBufferRef* card = nullptr;
    CheckLibav(
        av_hwdevice_ctx_create(&card, AV_HWDEVICE_TYPE_VAAPI, nullptr, nullptr, 0), "No graphics card");
    codec_->hw_frames_ctx = av_hwframe_ctx_alloc(card);
    av_buffer_unref(&card);
    auto& frames = *reinterpret_cast<AVHWFramesContext*>(codec_->hw_frames_ctx->data);
    frames.format = AV_PIX_FMT_VAAPI;
    frames.sw_format = AV_PIX_FMT_NV12;
    frames.width = codec_->width;
    frames.height = codec_->height;
    frames.initial_pool_size = 8;
    CheckLibav(av_hwframe_ctx_init(codec_->hw_frames_ctx), "The graphics card takes no pictures");
    codec_->pix_fmt = AV_PIX_FMT_VAAPI;
}

Libav<AVFrame> VideoEncoder::OnGraphicsCard(Libav<AVFrame> frame) const {
    if (!codec_->hw_frames_ctx)
        return frame;
    Libav<AVFrame> copy(av_frame_alloc());
    CheckLibav(av_hwframe_get_buffer(codec_->hw_frames_ctx, copy.get(), 0), "The graphics card is full");
    CheckLibav(av_hwframe_transfer_data(copy.get(), frame.get(), 0), "The graphics card takes no pictures");
    av_frame_copy_props(copy.get(), frame.get());
    return copy;
}

// The frame lends the picture's memory, and keeps it.
static Libav<AVFrame> FrameOf(const std::shared_ptr<const VideoPicture>& picture) {
    using Keeper = std::shared_ptr<const VideoPicture>;
    const glm::ivec2 size = picture->image().size();
    const int area = size.x * size.y;
    auto* planes = const_cast<std::uint8_t*>(picture->planes());

    Libav<AVFrame> frame(av_frame_alloc());
    frame->format = AV_PIX_FMT_YUV420P;
    frame->width = size.x;
    frame->height = size.y;
    frame->buf[0] = av_buffer_create(
        planes, std::size_t(area) * 3 / 2,
        [](void* keeper, std::uint8_t*) { delete static_cast<Keeper*>(keeper); }, new Keeper(picture),
        AV_BUFFER_FLAG_READONLY);
    frame->data[0] = planes;
    frame->data[1] = planes + area;
    frame->data[2] = planes + area * 5 / 4;
    frame->linesize[0] = size.x;
    frame->linesize[1] = frame->linesize[2] = size.x / 2;
    return frame;
}

void VideoEncoder::Encode(const std::shared_ptr<const VideoPicture>& picture, std::int64_t nanoseconds,
    const PacketHandler& handle) {
    const std::int64_t time = av_rescale_q(nanoseconds, {1, 1'000'000'000}, timeBase);
    if (time <= lastTime_)
        return;
    lastTime_ = time;
    if (picture->image().size() != format_.size)
        throw std::runtime_error("The pictures of a video must have its size");

    Libav<AVFrame> frame = OnGraphicsCard(FrameOf(picture));
    frame->pts = time;
    if (time >= nextKeyFrame_) {
        frame->pict_type = AV_PICTURE_TYPE_I;
        nextKeyFrame_ = time + std::int64_t(format_.keyFrameSeconds * timeBase.den);
    }
    EncodeFrame(*codec_, frame.get(), handle);
}

static Libav<AVCodecContext> DecoderFor(const AVCodecContext& encoder) {
    AVCodecParameters* parameters = avcodec_parameters_alloc();
    avcodec_parameters_from_context(parameters, &encoder);
    Libav<AVCodecContext> decoder(avcodec_alloc_context3(avcodec_find_decoder(AV_CODEC_ID_H264)));
    avcodec_parameters_to_context(decoder.get(), parameters);
    avcodec_parameters_free(&parameters);
    CheckLibav(avcodec_open2(decoder.get(), nullptr, nullptr), "No decoder");
    return decoder;
}

bool VideoEncoder::Works(const char* encoderName) {
    static constexpr int pictureCount = 10;
    static constexpr glm::ivec2 size {320, 240};
    try {
        Image image(size);
        std::fill(image.bytes().begin(), image.bytes().end(), 128);
        const auto gray = std::make_shared<VideoPicture>(std::move(image));

        VideoEncoder encoder({.size = size}, encoderName);
        const Libav<AVCodecContext> decoder = DecoderFor(encoder.codec());
        const Libav<AVFrame> frame(av_frame_alloc());
        int rightPictures = 0;
        const auto look = [&](AVPacket* packet) {
            CheckLibav(avcodec_send_packet(decoder.get(), packet), "Cannot decode");
            while (avcodec_receive_frame(decoder.get(), frame.get()) == 0)
                rightPictures +=
                    std::abs(frame->data[0][size.y / 2 * frame->linesize[0]] - gray->planes()[0]) < 8;
        };
        for (int i = 0; i < pictureCount; ++i)
            encoder.Encode(gray, i * 40'000'000LL, [&](AVPacket& packet) { look(&packet); });
        encoder.Finish([&](AVPacket& packet) { look(&packet); });
        look(nullptr);
        return rightPictures == pictureCount;
    } catch (const std::exception&) {
        return false;
    }
}
