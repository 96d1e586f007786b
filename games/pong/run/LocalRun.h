#pragma once

#include "games/pong/run/SimulationRun.h"

#include <deque>

namespace VidirIror {

// A match on this machine alone: every tick is confirmed at once.
class LocalRun final : public SimulationRun {
public:
    LocalRun(const Simulation& start, int playerCount) : SimulationRun(start, 0), commands_(playerCount) {}

    void Advance(double seconds, const PollInput& pollInput) override;
    void SendCommand(int player, const Command& command) override;

private:
    std::optional<double> startSeconds_;
    std::vector<std::deque<std::string>> commands_; // one goes with each tick
};

} // namespace VidirIror
