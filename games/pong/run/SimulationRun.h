#pragma once

#include "games/pong/simulation/Commands.h"
#include "games/pong/simulation/Simulation.h"

#include <functional>
#include <map>

namespace VidirIror {

// A simulation that goes on in time, and tells what happens in it.
class SimulationRun {
public:
    using PollInput = std::function<InputBytes(int player)>;

    SimulationRun(const Simulation& start, int localPlayer) : confirmed_(start), localPlayer_(localPlayer) {}
    virtual ~SimulationRun() = default;

    // Each event once, when `confirmed()` is at its tick if it is a synced one.
    std::function<void(const SimulationEvent&)> onEvent;

    virtual void Advance(double seconds, const PollInput& pollInput) = 0; // once a frame
    virtual void SendCommand(int player, const Command& command) = 0;

    virtual const Simulation& newest() const { return confirmed_; } // what is to be seen
    virtual bool isStandingStill() const { return false; }          // until others are heard of again
    const Simulation& confirmed() const { return confirmed_; }
    float tickFraction() const { return tickFraction_; } // how far the next tick is under way
    int localPlayer() const { return localPlayer_; }     // the first, if there are several

protected:
    void Confirm(const std::vector<PlayerTick>& players);
    void Tell(int tickNumber, const TickOutput& output, TickKind kind);

    float tickFraction_ = 0;

private:
    Simulation confirmed_;
    const int localPlayer_;
    std::map<int, std::vector<SimulationEvent>> toldEarly_; // by tick
};

} // namespace VidirIror
