#include "engine/video/SoundEncoder.h"

#include <algorithm>

SoundEncoder::SoundEncoder(const VideoFormat& format) : timeline_(format.sampleRate, format.channelCount) {
    const AVCodec* encoder = avcodec_find_encoder(AV_CODEC_ID_AAC);
    codec_.reset(avcodec_alloc_context3(encoder));
    codec_->sample_fmt = AV_SAMPLE_FMT_FLTP;
    codec_->sample_rate = format.sampleRate;
    codec_->time_base = {1, format.sampleRate};
    codec_->bit_rate = format.audioBitRate;
    codec_->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    av_channel_layout_default(&codec_->ch_layout, format.channelCount);
    CheckLibav(avcodec_open2(codec_.get(), encoder, nullptr), "Cannot encode this kind of sound");
}

void SoundEncoder::Encode(
    std::span<const float> samples, std::int64_t nanoseconds, const PacketHandler& handle) {
    timeline_.Add(samples, nanoseconds);
    EncodeFrames(std::size_t(codec_->frame_size), handle);
}

void SoundEncoder::Finish(std::int64_t nanoseconds, const PacketHandler& handle) {
    timeline_.AddSilenceUntil(nanoseconds);
    EncodeFrames(1, handle);
    EncodeFrame(*codec_, nullptr, handle);
}

void SoundEncoder::EncodeFrames(std::size_t smallestFrame, const PacketHandler& handle) {
    std::vector<float>& samples = timeline_.samples();
    const auto channels = std::size_t(codec_->ch_layout.nb_channels);
    const std::size_t total = samples.size() / channels;
    std::size_t done = 0;
    while (total - done >= smallestFrame) {
        const std::size_t count = std::min(total - done, std::size_t(codec_->frame_size));
        const Libav<AVFrame> frame(av_frame_alloc());
        frame->format = codec_->sample_fmt;
        frame->sample_rate = codec_->sample_rate;
        frame->nb_samples = int(count);
        frame->pts = position_;
        av_channel_layout_copy(&frame->ch_layout, &codec_->ch_layout);
        CheckLibav(av_frame_get_buffer(frame.get(), 0), "Cannot encode");
        for (std::size_t i = 0; i < count * channels; ++i)
            reinterpret_cast<float*>(frame->data[i % channels])[i / channels] = samples[done * channels + i];
        EncodeFrame(*codec_, frame.get(), handle);
        position_ += std::int64_t(count);
        done += count;
    }
    samples.erase(samples.begin(), samples.begin() + std::ptrdiff_t(done * channels));
}
