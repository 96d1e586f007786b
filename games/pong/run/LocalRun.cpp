#include "games/pong/run/LocalRun.h"

namespace VidirIror {

void LocalRun::Advance(double seconds, const PollInput& pollInput) {
    if (!startSeconds_)
        startSeconds_ = seconds;
    // Frames of just one tick's length then fall between two ticks, and none gets two or none by rounding.
    const double time = (seconds - *startSeconds_) * ticksPerSecond + 0.5;
    while (confirmed().state().tickNumber + 1 <= time) {
        std::vector<PlayerTick> players(commands_.size());
        for (int player = 0; player < std::ssize(players); ++player) {
            players[player].input = pollInput(player);
            if (std::deque<std::string>& waiting = commands_[player]; !waiting.empty()) {
                players[player].command = waiting.front();
                waiting.pop_front();
            }
        }
        Confirm(players);
    }
    tickFraction_ = float(time - confirmed().state().tickNumber);
}

void LocalRun::SendCommand(int player, const Command& command) {
    commands_.at(player).push_back(WriteCommand(command));
}

} // namespace VidirIror
