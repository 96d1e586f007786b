#include "games/pong/network/voice/VoiceEncoder.h"

#include <opus.h>
#include <webrtc/modules/audio_processing/include/audio_processing.h>

namespace VidirIror {

static constexpr std::uint32_t cancellerLength =
    voiceFrameLength / 2; // the echo canceller takes 10 ms, and nothing else
static constexpr int bitsPerSecond = 24'000;
static constexpr int likelyEchoMilliseconds = 100;

static const webrtc::StreamConfig oneChannel(voiceSampleRate, 1);

// A television is late by an unknown time, so the echo canceller has to find the echo itself.
static webrtc::AudioProcessing* NewEchoCanceller() {
    webrtc::Config config;
    config.Set(new webrtc::ExtendedFilter(true));
    config.Set(new webrtc::DelayAgnostic(true));
    webrtc::AudioProcessing* canceller = webrtc::AudioProcessing::Create(config);
    canceller->high_pass_filter()->Enable(true);
    canceller->echo_cancellation()->Enable(true);
    // The music never stops, and more would swallow the player along with it.
    canceller->echo_cancellation()->set_suppression_level(webrtc::EchoCancellation::kLowSuppression);
    return canceller;
}

VoiceEncoder::VoiceEncoder(Handler onPacket)
    : onPacket_(std::move(onPacket)),
      echoCanceller_(NewEchoCanceller()),
      encoder_(opus_encoder_create(voiceSampleRate, 1, OPUS_APPLICATION_VOIP, nullptr)) {
    opus_encoder_ctl(encoder_, OPUS_SET_BITRATE(bitsPerSecond));
}

VoiceEncoder::~VoiceEncoder() { opus_encoder_destroy(encoder_); }

void VoiceEncoder::AddLoudspeakers(std::span<const float> stereo) {
    for (std::size_t i = 0; i + 1 < stereo.size(); i += 2) {
        played_.push_back((stereo[i] + stereo[i + 1]) / 2);
        if (played_.size() < cancellerLength)
            continue;
        float* const samples = played_.data();
        echoCanceller_->ProcessReverseStream(&samples, oneChannel, oneChannel, &samples);
        played_.clear();
    }
}

void VoiceEncoder::AddMicrophone(std::span<const float> mono) {
    for (const float sample : mono) {
        heard_.push_back(sample);
        if (heard_.size() < voiceFrameLength)
            continue;
        for (float* const half : {heard_.data(), heard_.data() + cancellerLength}) {
            echoCanceller_->set_stream_delay_ms(
                likelyEchoMilliseconds); // where it begins to look; wanted before every call
            echoCanceller_->ProcessStream(&half, oneChannel, oneChannel, &half);
        }
        std::array<unsigned char, longestVoicePacket> packet;
        const int size =
            opus_encode_float(encoder_, heard_.data(), voiceFrameLength, packet.data(), longestVoicePacket);
        if (size > 0)
            onPacket_(frame_, {reinterpret_cast<const char*>(packet.data()), std::size_t(size)});
        ++frame_;
        heard_.clear();
    }
}

} // namespace VidirIror
