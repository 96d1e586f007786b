#pragma once

#include "games/pong/simulation/SimulationEvents.h"
#include "games/pong/simulation/VidirIrorRuntimeConfig.h"

#include <vector>

namespace VidirIror {

enum class TickKind { Confirmed, Predicted };

struct TickOutput {
    std::vector<SimulationEvent> events;
    std::vector<std::string> logLines;
};

// What the systems work on during one step.
struct Tick {
    SimulationState& state;
    const VidirIrorGameMode gameMode;
    const SimulationRules& rules;
    const std::span<const PlayerTick> players = {};
    const TickKind kind = TickKind::Confirmed;
    TickOutput output = {};

    int number() const { return state.tickNumber; }
    const VidirIrorGameSpec& tuning() const { return rules.gameSpec; }
    VidirIrorGame& game() const { return state.vidirIrorGame; }

    void Raise(const SimulationEvent& event) { output.events.push_back(event); }
    void Log(std::string line) { output.logLines.push_back(std::move(line)); }
};

} // namespace VidirIror
