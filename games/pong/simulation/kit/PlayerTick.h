#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace VidirIror {

constexpr int ticksPerSecond = 60; // also in slow motion, which shortens the time step

using InputBytes = std::array<std::uint8_t, 80>;

// All that one player gives to one tick. It may come from anybody's machine, and hold anything.
struct PlayerTick {
    InputBytes input = {};
    bool isRepeated = false; // the player's own did not come in time
    bool isAbsent = false;   // the player has left for good
    std::string command = {};
};

} // namespace VidirIror
