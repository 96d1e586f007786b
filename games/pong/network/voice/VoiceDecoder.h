#pragma once

#include "games/pong/network/voice/VoiceFrame.h"

#include <mutex>
#include <string_view>

struct JitterBuffer_;
struct OpusDecoder;

namespace VidirIror {

// Makes an even sound of one speaker's packets, however unevenly they come.
class VoiceDecoder {
public:
    VoiceDecoder();
    ~VoiceDecoder();

    void Add(std::uint32_t frame, std::string_view packet); // from any thread
    VoiceFrame Next();                                      // one that is missing is made up

private:
    std::mutex mutex_;
    JitterBuffer_* const buffer_;
    OpusDecoder* const decoder_;
};

} // namespace VidirIror
