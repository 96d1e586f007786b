#include "engine/audio/SoundFile.h"

#include "engine/audio/AudioMixer.h"
#include "engine/core/Log.h"

#include <fmt/format.h>

#include <stdexcept>

// Decoders need a little of what comes before.
static constexpr std::int64_t runUpSamples = AudioMixer::sampleRate / 5;

void LogUnplayable(const std::string& file, const std::exception& error) {
    Log(LogLevel::Error, fmt::format("{} cannot be played: {}", file, error.what()));
}

void StereoConverter::Begin(const AVFrame& frame) {
    kind_ = KindOf(frame);
    AVChannelLayout input {};
    if (frame.ch_layout.order == AV_CHANNEL_ORDER_UNSPEC)
        av_channel_layout_default(&input, frame.ch_layout.nb_channels);
    else
        av_channel_layout_copy(&input, &frame.ch_layout);

    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
    SwrContext* resampler = nullptr;
    const int result = swr_alloc_set_opts2(&resampler, &stereo, AV_SAMPLE_FMT_FLT, AudioMixer::sampleRate,
        &input, AVSampleFormat(frame.format), frame.sample_rate, 0, nullptr);
    resampler_.reset(resampler);
    CheckLibav(result, "Unusable sound");

    if (input.nb_channels == 1) {
        static constexpr double asLoudOnBothSides[] = {1, 1};
        swr_set_matrix(resampler, asLoudOnBothSides, 1);
    }
    av_channel_layout_uninit(&input);
    CheckLibav(swr_init(resampler), "Unusable sound");
}

void StereoConverter::Convert(const AVFrame* frame, std::vector<float>& samples) {
    const bool isOfAnotherKind = frame && resampler_ && KindOf(*frame) != kind_;
    if (isOfAnotherKind) { // some files change in the middle
        Convert(nullptr, samples);
        resampler_ = nullptr;
    }
    if (!resampler_ && !frame)
        return;
    if (!resampler_)
        Begin(*frame);
    const int inputCount = frame ? frame->nb_samples : 0;
    const int room = swr_get_out_samples(resampler_.get(), inputCount);
    const std::size_t before = samples.size();
    samples.resize(before + std::size_t(room) * 2);
    auto* output = reinterpret_cast<std::uint8_t*>(samples.data() + before);
    const std::uint8_t** input = frame ? const_cast<const std::uint8_t**>(frame->extended_data) : nullptr;
    const int count = CheckLibav(
        swr_convert(resampler_.get(), &output, room, input, inputCount), "The sound cannot be converted");
    samples.resize(before + std::size_t(count) * 2);
}

SoundFile::SoundFile(const std::string& file)
    : input_(file),
      stream_(input_.FindStream(AVMEDIA_TYPE_AUDIO)),
      packet_(av_packet_alloc()),
      frame_(av_frame_alloc()) {
    if (!stream_)
        throw std::runtime_error("There is no sound in it");
    decoder_ = MediaInput::OpenDecoder(*stream_);
}

std::vector<float> SoundFile::Read() {
    std::vector<float> samples;
    while (samples.empty() && !hasEnded_) {
        if (DecodeFrame()) {
            TakeFrame(samples);
        } else {
            hasEnded_ = true;
            converter_.Convert(nullptr, samples);
        }
    }
    if (samples.empty())
        Seek(0);
    return samples;
}

void SoundFile::Seek(std::int64_t sampleNumber) {
    input_.Seek(double(std::max<std::int64_t>(sampleNumber - runUpSamples, 0)) / AudioMixer::sampleRate);
    avcodec_flush_buffers(decoder_.get());
    converter_ = {};
    position_.reset();
    start_ = sampleNumber;
    hasEnded_ = false;
}

// False at the end. A damaged part is passed over.
bool SoundFile::DecodeFrame() {
    while (true) {
        const int result = avcodec_receive_frame(decoder_.get(), frame_.get());
        if (result == 0)
            return true;
        if (result == AVERROR_EOF)
            return false;
        if (!input_.Read(*packet_))
            avcodec_send_packet(decoder_.get(), nullptr);
        else if (packet_->stream_index == stream_->index)
            avcodec_send_packet(decoder_.get(), packet_.get());
        av_packet_unref(packet_.get());
    }
}

void SoundFile::TakeFrame(std::vector<float>& samples) {
    if (!position_) {
        const std::int64_t begin = stream_->start_time == AV_NOPTS_VALUE ? 0 : stream_->start_time;
        const std::int64_t time = frame_->best_effort_timestamp;
        position_ = time == AV_NOPTS_VALUE
            ? 0
            : av_rescale_q(time - begin, stream_->time_base, {1, AudioMixer::sampleRate});
    }
    converter_.Convert(frame_.get(), samples);
    const auto count = std::int64_t(samples.size() / 2);
    const std::int64_t unwanted = std::clamp<std::int64_t>(start_ - *position_, 0, count);
    samples.erase(samples.begin(), samples.begin() + unwanted * 2);
    *position_ += count;
}
