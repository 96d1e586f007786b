/*
 * Times the parsing of a beatmap, and plays whole songs with a simulated person to report how well
 * a given skill does. A playing run makes a new world, sets the shared skill, loads the demo scene
 * and waits for the game to end, while note events add up the delays. Mode, difficulty and song
 * come from the benchmark's three arguments, in that order.
 */
#include "gameframework/demo/DemoSkill.h"
#include "gameframework/testing/TestPerson.h"
#include "games/rhythm/beatmap/BeatmapParser.h"
#include "games/rhythm/play/GameCoreController.h"
#include "games/rhythm/scenes/GameScenes.h"

#include <benchmark/benchmark.h>

using namespace Rhythm;

static void ReadingABeatmapOf2000Notes(benchmark::State& state) {
    std::string text = "[Difficulty]\nCircleSize:18\n[HitObjects]\n";
    // Notes are 100 apart in time, and x wraps around below 512: note 13 is at 481, note 14 at 6.
    for (int note = 0; note < 2000; ++note)
        text += fmt::format("{},192,{},1,0,0:0:0:0:\n", note * 37 % 512, note * 100);
    for (auto _ : state)
        benchmark::DoNotOptimize(BeatmapParser().LoadBeatmap(text, true));
}
BENCHMARK(ReadingABeatmapOf2000Notes)->Unit(benchmark::kMillisecond);

// A whole song through the camera and the network, at 15 poses a second.
static void PlayMelodrix(benchmark::State& state, const DemoSkill& skill) {
    static constexpr std::array songs {"paper-boats", "kitchen-parade", "night-bikes"};
    const DemoOptions options {.mode = GameModeType(state.range(0)),
        .songId = songs.at(state.range(2)),
        .difficulty = BeatmapDifficulty(state.range(1)),
        .startTime = 0};

    for (auto _ : state) {
        TestWorld world;
        TestPerson person(world);
        DemoSkill::Shared() = skill;
        world.scenes.Register("Demo", DemoScene(options));
        Forget(world.scenes.Load("Demo", LoadMode::Single));
        person.Wait(0.5f);

        GameCoreController& core = *TestPerson::Find<GameCoreController>();
        double delays = 0;
        core.gameStatsController->NoteEventReceived.Subscribe(
            core, [&](const NoteEvent& event) { delays += event.HitTimeDelay(); });
        // Taken before the wait, so that the end of the game cannot slip by unnoticed.
        const auto end = core.GameEnded.Next();
        person.WaitAtMost(200, [&] { return !end.IsRunning(); });

        const GameStats stats = std::get<0>(end.result()).stats;
        state.SetLabel(fmt::format("{} {} {}: {}", options.songId, NameOf(options.mode),
            NameOf(options.difficulty), NameOf(stats.grade)));
        state.counters["percent"] = stats.accuracy;
        // Somebody who stands still may hit nothing, and the 1 then keeps the divisor from being
        // zero. 50 hits with delays of 2 s in sum give 40 ms.
        state.counters["hit_after_ms"] = 1000 * delays / std::max(stats.hit, 1);
    }
}
// 2 modes, 2 difficulties and 3 songs make 12 runs of one song each.
BENCHMARK_CAPTURE(PlayMelodrix, good, DemoSkill::Good())
    ->ArgsProduct({{0, 1}, {0, 1}, {0, 1, 2}})
    ->Iterations(1);
BENCHMARK_CAPTURE(PlayMelodrix, beginner, DemoSkill::Beginner())
    ->ArgsProduct({{0, 1}, {0}, {0}})
    ->Iterations(1);
BENCHMARK_CAPTURE(PlayMelodrix, still, DemoSkill::StandingStill())
    ->ArgsProduct({{0, 1}, {0}, {0}})
    ->Iterations(1);
