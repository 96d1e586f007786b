// The pong without a picture: what a step costs, whether two machines agree, and how strong the computer is.
#include "games/pong/simulation/Commands.h"
#include "games/pong/simulation/testing/ScriptedHand.h"
#include "games/pong/testing/SimulatedMatch.h"

#include <benchmark/benchmark.h>

using namespace VidirIror;

// Two equal entries, one for each player, with the command that a default runtime player gives.
static std::vector<PlayerTick> FirstTick() {
    return {2, {.command = WriteCommand(VidirIrorRuntimePlayer())}};
}

static bool HasEnded(const Simulation& match) {
    return match.state().vidirIrorGame.state == VidirIrorGameState::Ended;
}

// Gives the ticks of the match.
static std::vector<std::vector<PlayerTick>> PlayTheComputer(Simulation& match, ScriptedHand hand) {
    // Each entry is stepped exactly once and in order, the one that ends the match included. A
    // copy of the start can therefore be taken through the same match with these ticks alone.
    std::vector<std::vector<PlayerTick>> ticks = {FirstTick()};
    for (match.Step(ticks.back()); !HasEnded(match); match.Step(ticks.back()))
        ticks.push_back({{hand.Play(match)}, {}});
    return ticks;
}

// The match is played once before the timing, so that the loop measures the steps and not the
// scripted hand.
static void PongStep(benchmark::State& state) {
    const Simulation start({1, VidirIrorGameMode::PlayerVsComputer}, SpacePongRules());
    Simulation match = start;
    const auto ticks = PlayTheComputer(match, {0, ScriptedHand::average, 1});
    std::size_t next = 0;
    for (auto _ : state) {
        // The recorded ticks fit only a match from its start. With 3000 ticks, the iterations 0,
        // 3000 and 6000 begin anew, and the copy made there is part of the measured time.
        if (next == 0)
            match = start;
        benchmark::DoNotOptimize(match.Step(ticks[next]));
        next = (next + 1) % ticks.size();
    }
}
BENCHMARK(PongStep)->Unit(benchmark::kMicrosecond);

static void PongAgainstTheComputer(benchmark::State& state, ScriptedHand::Skill skill) {
    double won = 0, points = 0, seconds = 0;
    int seed = 0;
    for (auto _ : state) {
        // The same seed goes to the match and to the hand, so every skill meets the same 150
        // seeds.
        Simulation match({++seed, VidirIrorGameMode::PlayerVsComputer}, SpacePongRules());
        seconds += double(PlayTheComputer(match, {0, skill, seed}).size()) / ticksPerSecond;
        const auto& [player, computer] = match.state().vidirIrorGame.players;
        won += player.gamePoints;
        points += player.gamePoints + computer.gamePoints;
    }
    // Points are summed over all matches before dividing, so long matches weigh more: 11 to 4 and
    // 5 to 11 give 16 of 31, or 51.6 %.
    state.counters["pointsWon%"] = 100 * won / points;
    state.counters["secondsOfAMatch"] = seconds / seed;
}
BENCHMARK_CAPTURE(PongAgainstTheComputer, Beginner, ScriptedHand::beginner)->Iterations(150);
BENCHMARK_CAPTURE(PongAgainstTheComputer, Average, ScriptedHand::average)->Iterations(150);
BENCHMARK_CAPTURE(PongAgainstTheComputer, Good, ScriptedHand::good)->Iterations(150);

static void PongOverALine(benchmark::State& state, LineQuality line) {
    int seed = 0, unequal = 0;
    std::vector<int> predictions;
    for (auto _ : state) {
        const SimulatedMatchResult result = PlaySimulatedMatch(line, ++seed, 5);
        // Both machines must agree with each other and with a run without prediction. A match
        // counts once, even if both comparisons fail.
        unequal += result.checksums[0] != result.checksums[1]
            || result.checksums[0] != result.checksumWithoutPrediction;
        predictions.push_back(result.medianPrediction[1]);
    }
    std::ranges::sort(predictions);
    state.counters["unequalMatches"] = unequal;
    // The median of the matches' medians: with 25 matches it is the entry at index 12.
    state.counters["predictedTicks"] = predictions[predictions.size() / 2];
}
BENCHMARK_CAPTURE(PongOverALine, 0ms, LineQuality {})->Iterations(25);
BENCHMARK_CAPTURE(PongOverALine, 60ms, LineQuality {0.06, 0.01})->Iterations(25);
BENCHMARK_CAPTURE(PongOverALine, 200ms, LineQuality {0.2, 0.04})->Iterations(25);
BENCHMARK_CAPTURE(PongOverALine, 60msWithGaps, LineQuality {0.06, 0.01, 2})->Iterations(25);
