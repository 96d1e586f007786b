/*
 * Turns packets that come unevenly into one frame per call. Add puts them into a Speex jitter
 * buffer, and Next takes out what is due and decodes it with Opus. The mutex guards the buffer
 * alone, so Next must not run on two threads at once.
 */
#include "games/pong/network/voice/VoiceDecoder.h"

#include <opus.h>
#include <speex/speex_jitter.h>

#include <algorithm>

namespace VidirIror {

static constexpr int mostWaitingFrames = 15;

VoiceDecoder::VoiceDecoder()
    : buffer_(jitter_buffer_init(voiceFrameLength)),
      decoder_(opus_decoder_create(voiceSampleRate, 1, nullptr)) {}

VoiceDecoder::~VoiceDecoder() {
    opus_decoder_destroy(decoder_);
    jitter_buffer_destroy(buffer_);
}

void VoiceDecoder::Add(std::uint32_t frame, std::string_view packet) {
    // Next reads into an array of longestVoicePacket bytes, so nothing longer may enter the
    // buffer.
    if (packet.empty() || packet.size() > longestVoicePacket)
        return;
    std::lock_guard lock(mutex_);
    // After a stall all comes at once, and would be heard late from then on.
    int waiting = 0;
    jitter_buffer_ctl(buffer_, JITTER_BUFFER_GET_AVAILABLE_COUNT, &waiting);
    if (waiting > mostWaitingFrames)
        jitter_buffer_reset(buffer_);
    // Time is counted in samples: frame 3 starts at 3 * voiceFrameLength. The buffer copies the
    // bytes.
    const JitterBufferPacket entry {const_cast<char*>(packet.data()), std::uint32_t(packet.size()),
        frame * voiceFrameLength, voiceFrameLength, 0, 0};
    jitter_buffer_put(buffer_, &entry);
}

VoiceFrame VoiceDecoder::Next() {
    std::array<unsigned char, longestVoicePacket> packet;
    JitterBufferPacket entry {reinterpret_cast<char*>(packet.data()), longestVoicePacket, 0, 0, 0, 0};
    bool isThere = false;
    {
        std::lock_guard lock(mutex_);
        spx_int32_t offset = 0;
        isThere = jitter_buffer_get(buffer_, &entry, voiceFrameLength, &offset) == JITTER_BUFFER_OK;
        // Moves the buffer's clock on even when nothing was there.
        jitter_buffer_tick(buffer_);
    }
    VoiceFrame frame {};
    const int size = isThere ? int(entry.len) : 0;
    // Without a packet Opus gets a null pointer and makes up the sound from what came before. An
    // error gives a silent frame.
    if (opus_decode_float(
            decoder_, isThere ? packet.data() : nullptr, size, frame.data(), voiceFrameLength, 0)
        < 0)
        return {};
    for (float& sample : frame) // a crafted packet can be louder than full
        sample = std::clamp(sample, -1.f, 1.f);
    return frame;
}

} // namespace VidirIror
