#pragma once

#include "games/pong/simulation/Tick.h"

namespace VidirIror {

// One match. The same configuration and the same ticks give the same state on every machine: nothing in this
// folder knows the engine, a clock or a float. A copy goes on by itself.
class Simulation {
public:
    explicit Simulation(const VidirIrorRuntimeConfig& config, const SimulationRules& rules = {});

    // The only way to change it. One entry for each player.
    TickOutput Step(std::span<const PlayerTick> players, TickKind kind = TickKind::Confirmed);

    const SimulationState& state() const { return state_; }
    VidirIrorGameMode GetGameMode() const { return gameMode_; }
    const VidirIrorGameSpec& GetGameSpec() const { return rules_.gameSpec; }

private:
    VidirIrorGameMode gameMode_;
    SimulationRules rules_;
    SimulationState state_;
};

} // namespace VidirIror
