#pragma once

#include "games/pong/network/voice/VoiceFrame.h"

#include <functional>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

namespace webrtc {
class AudioProcessing;
}
struct OpusEncoder;

namespace VidirIror {

// Makes packets of what the microphone hears, without what the loudspeakers have put into the room.
class VoiceEncoder {
public:
    using Handler = std::function<void(std::uint32_t frame, std::string_view packet)>;

    explicit VoiceEncoder(Handler onPacket);
    ~VoiceEncoder();

    // Each on its own thread, in pieces of any length, at 48,000 samples a second.
    void AddLoudspeakers(std::span<const float> stereo); // all that sounds, the music too
    void AddMicrophone(std::span<const float> mono);

private:
    const Handler onPacket_;
    const std::unique_ptr<webrtc::AudioProcessing> echoCanceller_;
    OpusEncoder* const encoder_;
    std::vector<float> played_, heard_;
    std::uint32_t frame_ = 0;
};

} // namespace VidirIror
