#pragma once

#include <array>
#include <cstdint>

namespace VidirIror {

constexpr int voiceSampleRate = 48'000;
constexpr std::uint32_t voiceFrameLength = voiceSampleRate / 50; // 20 ms
constexpr std::size_t longestVoicePacket = 400;

using VoiceFrame = std::array<float, voiceFrameLength>; // of one channel

} // namespace VidirIror
