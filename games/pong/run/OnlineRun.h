#pragma once

#include "games/pong/network/rooms/MatchLine.h"
#include "games/pong/run/MatchClock.h"
#include "games/pong/run/SimulationRun.h"

#include <memory>

namespace VidirIror {

// A match along with another machine. There are two states only: the confirmed one takes the server's ticks,
// and the predicted one is made anew from it in every frame. Hands never stand still, so nearly every guess
// at the other's input is wrong, and comparing would save nothing.
class OnlineRun final : public SimulationRun {
public:
    static constexpr int longestPrediction = 30; // beyond it the picture stands still
    static constexpr int checksumInterval = 60;

    OnlineRun(std::shared_ptr<MatchLine> line, const MatchStarted& start, const Simulation& simulation);

    // The match went on without this player, and has been caught up with in a jump.
    std::function<void()> onResynchronised;

    void Receive(const ClockSample& sample) { clock_.Add(sample); }
    void Receive(const ConfirmedTick& tick); // throws if it doesn't follow

    void Advance(double seconds, const PollInput& pollInput) override; // after the messages
    void SendCommand(int player, const Command& command) override;

    const Simulation& newest() const override { return predicted_; }
    bool isStandingStill() const override { return sentTick_ >= confirmedTick() + longestPrediction; }

private:
    int confirmedTick() const { return confirmed().state().tickNumber; }
    void SendInputsUpTo(int dueTick, const InputBytes& input);
    void Predict();

    const std::shared_ptr<MatchLine> line_;
    MatchClock clock_;
    double nextPingSeconds_ = 0;

    std::map<int, InputBytes> ownInputs_; // sent, and not yet confirmed
    std::vector<PlayerTick> newestPlayers_;
    int sentTick_ = 0;
    Simulation predicted_;
};

} // namespace VidirIror
