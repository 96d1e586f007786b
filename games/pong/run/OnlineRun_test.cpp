/*
 * Checks that prediction never changes the outcome, first with two whole players over simulated
 * lines, then with a single run that is handed its ticks by the test.
 */
#include "games/pong/run/OnlineRun.h"

#include "engine/testing/TestWorld.h"
#include "games/pong/testing/SimulatedMatch.h"

#include <gmock/gmock.h>

namespace VidirIror {
namespace {

TEST(OnlineRun, EndsAlikeForBothOnAnyLine) {
    const TestWorld world;
    const std::pair<LineQuality, int> cases[] = {
        {{0}, 2}, {{0.06}, 6}, {{0.2, 0.04}, 14}, {{0.06, 0.02, 2}, 8}};
    for (const auto& [line, mostPredicted] : cases) {
        const SimulatedMatchResult result = PlaySimulatedMatch(line, mostPredicted, line.gap > 0 ? 2 : 1);
        // The confirmed states must match those of a match played without any guessing.
        EXPECT_THAT(result.checksums, testing::Each(result.checksumWithoutPrediction));
        EXPECT_EQ(result.syncedEvents[0], result.syncedEvents[1]);
        EXPECT_LE(result.medianPrediction[1], mostPredicted);
        // The second player has to run ahead by at least the round trip, in whole ticks.
        EXPECT_GE(result.medianPrediction[1], int(line.roundTrip * ticksPerSecond));
        EXPECT_LE(result.medianPrediction[0], 2); // nobody pays for the other's line
        EXPECT_LE(result.longestPrediction[0], 9);
        // The limit is reached if the line has a gap, and only then.
        EXPECT_EQ(result.longestPrediction[1] == OnlineRun::longestPrediction, line.gap > 0);
    }
}

// Swallows all that is sent; the test itself plays the server.
struct SilentLine : MatchLine {
    void SendInput(std::uint32_t, const InputBytes&) override {}
    void SendCommand(std::string_view) override {}
    void SendChecksum(std::uint32_t, std::uint64_t) override {}
    void AskForClock() override {}
};

TEST(OnlineRun, TellsOfAPredictedTickOnceAndOnlyWhatMayBeEarly) {
    OnlineRun run(
        std::make_shared<SilentLine>(), {0, 2, ""}, Simulation({1, VidirIrorGameMode::PlayerVsPlayer}));
    std::vector<SimulationEvent> events;
    run.onEvent = [&](const SimulationEvent& event) { events.push_back(event); };
    // Sets the clock's offset to 0, so that match time is simply seconds times ticksPerSecond.
    // Without a sample it would stay at 0 and nothing would be predicted.
    run.Receive(ClockSample {0, 0, 0});
    // The second frame predicts tick 1 anew, yet its event must not be told again.
    for (const double seconds : {0.05, 0.1})
        run.Advance(seconds, [](int) { return InputBytes(); });
    EXPECT_EQ(events, std::vector<SimulationEvent> {EventVidirIrorBallVisibilityChanged {false}});
    EXPECT_FALSE(run.isStandingStill());

    // Confirming tick 1 adds only the event that had to wait for it.
    run.Receive(ConfirmedTick {1, {{}, {}}});
    ASSERT_EQ(events.size(), 2);
    EXPECT_TRUE(std::holds_alternative<EventVidirIrorBallStateChanged>(events[1]));
    // Tick 3 leaves out tick 2; the next one has the right number, but one player instead of two.
    EXPECT_THROW(run.Receive(ConfirmedTick {3, {{}, {}}}), std::runtime_error);
    EXPECT_THROW(run.Receive(ConfirmedTick {2, {{}}}), std::runtime_error);

    // No tick has come since the first, so the inputs sent run 30 ticks or more past it.
    run.Advance(1, [](int) { return InputBytes(); });
    EXPECT_TRUE(run.isStandingStill());
}

} // namespace
} // namespace VidirIror
