/*
 * Lets a simulated person play Bunny Hop levels and reports how the session ended, with its stars,
 * cherries and duration. The results matter here more than the time, and they tell how hard a
 * level is for a given skill.
 */
#include "foundation/session/Session.h"
#include "gameframework/demo/DemoSkill.h"
#include "gameframework/testing/TestPerson.h"
#include "games/jump/bunnyhop/BunnyHopGameManager.h"
#include "games/jump/bunnyhop/BunnyHopScene.h"
#include "games/jump/bunnyhop/levels/BunnyHopLevels.h"

#include <benchmark/benchmark.h>

using namespace BunnyHop;

// A run of a level through the camera and the network, at 15 poses a second.
static void PlayBunnyHop(benchmark::State& state, const DemoSkill& skill) {
    // Levels count from 1 in the benchmark's argument, and at() throws if there is no such level.
    const LevelRef level = ReadLevels().levels.at(std::size_t(state.range(0) - 1));
    for (auto _ : state) {
        TestWorld world;
        TestPerson person(world);

        // Set before the scene is loaded, so that the demo starts with this skill.
        DemoSkill::Shared() = skill;
        world.scenes.Register("Demo", BuildBunnyHopDemo);
        Forget(world.scenes.Load("Demo", LoadMode::Single));
        person.Wait(0.5f);

        BunnyHopGameManager& game = *TestPerson::Find<BunnyHopGameManager>();
        Forget(game.StartLevel(level));
        std::shared_ptr<Session> session;
        game.arGameCore->gameDidEndHandler.Subscribe(game, [&] { session = game.arGameCore->session; });
        // Gives up 20 seconds after the level's time limit; session then remains null.
        person.WaitAtMost(level->timeLimit + 20, [&] { return session != nullptr; });

        state.SetLabel(session ? std::string(StringValue(session->endCause)) : "never began");
        if (session) {
            state.counters["stars"] = session->stars;
            state.counters["cherries"] = session->fruits;
            state.counters["of"] = level->totalFruitCount;
            state.counters["seconds"] = session->duration;
        }
    }
}
// One run for each of the levels 1 to 12.
BENCHMARK_CAPTURE(PlayBunnyHop, good, DemoSkill::Good())->DenseRange(1, 12)->Iterations(1);
BENCHMARK_CAPTURE(PlayBunnyHop, usual, DemoSkill())->DenseRange(1, 12)->Iterations(1);
BENCHMARK_CAPTURE(PlayBunnyHop, beginner, DemoSkill::Beginner())->DenseRange(1, 12)->Iterations(1);
