#pragma once

#include "games/pong/simulation/kit/PlayerTick.h"

#include <string_view>

namespace VidirIror {

// What a running match sends to the server.
class MatchLine {
public:
    virtual ~MatchLine() = default;

    virtual void SendInput(std::uint32_t tick, const InputBytes& input) = 0;
    virtual void SendCommand(std::string_view command) = 0;
    virtual void SendChecksum(std::uint32_t tick, std::uint64_t checksum) = 0;
    virtual void AskForClock() = 0;
};

} // namespace VidirIror
