#pragma once

#include "games/pong/network/rooms/RoomMessages.h"

#include <deque>

namespace VidirIror {

// Tells which tick's input has to leave now to be at the server when it is due. So each player runs ahead
// by the length of their own line, and nobody pays for the other's.
class MatchClock {
public:
    void Add(const ClockSample& sample);

    // In ticks; 0 until the server has answered. Unless it is far off, it goes a little faster or slower
    // rather than jump.
    double TimeAt(double seconds);

private:
    std::deque<double> offsets_;
    double offset_ = 0;
    std::optional<double> lastSeconds_;
};

} // namespace VidirIror
