/*
 * Plays ahead of the server by guessing. A confirmed tick moves the confirmed state on and drops
 * the own inputs it has settled; each frame then sends the inputs that are due by the clock and
 * steps a copy of the confirmed state up to them.
 */
#include "games/pong/run/OnlineRun.h"

#include <cmath>
#include <stdexcept>

namespace VidirIror {

static constexpr double secondsBetweenPings = 0.25;

OnlineRun::OnlineRun(std::shared_ptr<MatchLine> line, const MatchStarted& start, const Simulation& simulation)
    : SimulationRun(simulation, start.ownIndex),
      line_(std::move(line)),
      newestPlayers_(start.playerCount),
      predicted_(simulation) {}

void OnlineRun::Receive(const ConfirmedTick& tick) {
    if (tick.number != std::uint32_t(confirmedTick() + 1) || tick.players.size() != newestPlayers_.size())
        throw std::runtime_error("The server has sent a tick that doesn't follow");
    newestPlayers_ = tick.players;
    Confirm(tick.players);
    // Confirm has already raised confirmedTick(), so this drops that tick's input and all before
    // it.
    ownInputs_.erase(ownInputs_.begin(), ownInputs_.upper_bound(confirmedTick()));
    if (confirmedTick() % checksumInterval == 0)
        line_->SendChecksum(tick.number, confirmed().state().Checksum());
}

void OnlineRun::Advance(double seconds, const PollInput& pollInput) {
    if (seconds >= nextPingSeconds_) {
        line_->AskForClock();
        nextPingSeconds_ = seconds + secondsBetweenPings;
    }
    const double time = clock_.TimeAt(seconds);
    // At time 12.3 inputs go out up to tick 13, and the picture is 0.3 of the way from 12 to 13.
    SendInputsUpTo(int(std::ceil(time)), pollInput(localPlayer()));

    const int tickBefore = predicted_.state().tickNumber;
    Predict();
    const int tick = predicted_.state().tickNumber;
    tickFraction_ = float(std::clamp(time - (tick - 1), 0.0, 1.0));
    if (tickBefore > 0 && tick > tickBefore + longestPrediction && onResynchronised)
        onResynchronised();
}

void OnlineRun::SendCommand(int, const Command& command) { line_->SendCommand(WriteCommand(command)); }

// They go on while the picture stands still: the fault may lie in the way back alone.
void OnlineRun::SendInputsUpTo(int dueTick, const InputBytes& input) {
    // Ticks already confirmed, or more than 30 behind, get no input: with 100 sent and confirmed
    // and 200 due, it goes on from 171.
    sentTick_ = std::max({sentTick_, confirmedTick(), dueTick - longestPrediction});
    while (sentTick_ < dueTick) {
        ownInputs_[++sentTick_] = input;
        line_->SendInput(sentTick_, input);
    }
}

void OnlineRun::Predict() {
    predicted_ = confirmed();
    std::vector<PlayerTick> guess = newestPlayers_;
    // An input is likely to last, but a command belongs to one tick and must not be repeated.
    for (PlayerTick& player : guess)
        player.command.clear();
    const int lastTick = std::min(sentTick_, confirmedTick() + longestPrediction);
    for (int tick = confirmedTick() + 1; tick <= lastTick; ++tick) {
        // A tick that was skipped in sending has no entry, and keeps the input of the tick before.
        if (const auto own = ownInputs_.find(tick); own != ownInputs_.end())
            guess[localPlayer()].input = own->second;
        Tell(tick, predicted_.Step(guess, TickKind::Predicted), TickKind::Predicted);
    }
}

} // namespace VidirIror
