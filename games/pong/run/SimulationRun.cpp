/*
 * Steps the confirmed state and passes on its events, so that those told while a tick was only
 * predicted are not told again when it is confirmed.
 */
#include "games/pong/run/SimulationRun.h"

#include "foundation/Logger.h"

#include <algorithm>

namespace VidirIror {

void SimulationRun::Confirm(const std::vector<PlayerTick>& players) {
    const TickOutput output = confirmed_.Step(players);
    for (const std::string& line : output.logLines)
        Logger::Log(line);
    const int tickNumber = confirmed_.state().tickNumber;
    Tell(tickNumber, output, TickKind::Confirmed);
    // A confirmed tick is never stepped again, so its list is done with.
    toldEarly_.erase(tickNumber);
}

void SimulationRun::Tell(int tickNumber, const TickOutput& output, TickKind kind) {
    for (const SimulationEvent& event : output.events) {
        if (!IsSynced(event)) {
            std::vector<SimulationEvent>& told = toldEarly_[tickNumber];
            // If tick 7 is predicted in five frames, an equal event in each is told in the first
            // alone.
            if (std::ranges::find(told, event) != told.end())
                continue;
            told.push_back(event);
        } else if (kind == TickKind::Predicted) {
            continue;
        }
        if (onEvent)
            onEvent(event);
    }
}

} // namespace VidirIror
