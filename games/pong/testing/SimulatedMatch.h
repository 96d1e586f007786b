#pragma once

#include "games/pong/run/OnlineRun.h"

namespace VidirIror {

struct LineQuality {
    double roundTrip = 0; // in seconds, as the others
    double jitter = 0;
    double gap = 0; // for which it is dead, once in every eight seconds
};

struct SimulatedMatchResult {
    std::array<std::uint64_t, 2> checksums;
    std::uint64_t checksumWithoutPrediction; // at the same tick
    std::array<std::vector<SimulationEvent>, 2> syncedEvents;
    std::array<int, 2> medianPrediction; // in ticks
    std::array<int, 2> longestPrediction;
    VidirIrorGame game;
};

// Two scripted hands play a match to its end, on a clock of its own, through a model of the server's
// confirming. Player 0 has a perfect line.
SimulatedMatchResult PlaySimulatedMatch(LineQuality secondLine, int seed, int pointsToWin);

} // namespace VidirIror
