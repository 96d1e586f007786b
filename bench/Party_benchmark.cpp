// Whether the party's minigames are fair and reward skill, and whether a match keeps its memory. The poses
// come straight from the drawn players; bench/games plays through the network.
#include "engine/core/Threads.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTarget.h"
#include "engine/testing/TestWorld.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/JambooParty.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/match/FirstToFiveViewManager.h"
#include "games/party/match/MetaGameSummaryView.h"
#include "games/party/minigames/Minigames.h"
#include "games/party/testing/TestPoseFeed.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

using namespace Bomblin;

constexpr int roundCount = 20;

template <class T> static Ref<T> Find() { return World::Current().scenes.root().FindInChildren<T>(); }

static void StepUntil(const std::function<bool()>& condition) {
    while (!condition()) {
        StepWithDrawnPoses();
        WaitForWorkers();
    }
}

static void LoadPartyScene(TestWorld& world, const std::string& name) {
    PlayWithoutNetwork();
    GameCatalogue games;
    AddJambooParty(games);
    games.RegisterScenes(world.scenes);
    const Task<Ref<SceneObject>> load = world.scenes.Load(name, LoadMode::Single);
    StepUntil([&] { return !load.IsRunning(); });
}

// The left player is a good one.
static void PartyRounds(benchmark::State& state, DemoSkill rightSkill) {
    const Minigame& minigame = Minigames().at(state.range());
    state.SetLabel(minigame.sceneName());
    double leftWins = 0, rightWins = 0, seconds = 0;
    int seed = 0;
    for (auto _ : state) {
        TestWorld world;
        world.random.Seed(++seed);
        LoadPartyScene(world, minigame.sceneName() + "Demo");
        for (const Ref<DemoPlayerBase>& player : ActiveScene().FindAllInChildren<DemoPlayerBase>())
            player->ownSkill = player->playerIndex == 0 ? DemoSkill::Good() : rightSkill;

        const Ref<PartyGameCore> core = Find<PartyGameCore>();
        StepUntil([&] { return core->state().value() >= PartyGameCore::GameState::Ending; });
        const auto [left, right] = core->scores();
        leftWins += left > right;
        rightWins += right > left;
        seconds += Now().gameSeconds();
        world.TakeErrors(); // there is no backend
    }
    state.counters["leftWins"] = leftWins;
    state.counters["rightWins"] = rightWins;
    state.counters["secondsOfARound"] = seconds / seed;
}

static void ForEveryMinigame(benchmark::internal::Benchmark* rounds) {
    rounds->DenseRange(0, int(Minigames().size()) - 1)->Iterations(roundCount)->Unit(benchmark::kSecond);
}

BENCHMARK_CAPTURE(PartyRounds, Fairness, DemoSkill::Good())->Apply(ForEveryMinigame);
BENCHMARK_CAPTURE(PartyRounds, Skill, DemoSkill::StandingStill())->Apply(ForEveryMinigame);

// Draws a picture each second: enough to bring all pictures to the graphics card.
class SlowScreen {
public:
    explicit SlowScreen(World& world) {
        world.drawing.Subscribe(world.lifetime(), [this, &world] {
            if (Now().frameNumber() % framesBetweenPictures != 0)
                return;
            for (const Ref<Camera>& camera : world.scenes.root().FindAllInChildren<Camera>())
                camera->DrawInto(target_);
        });
    }

private:
    static constexpr int framesBetweenPictures = 30;

    RenderTarget target_ {{1280, 720}};
};

static void PartyMatchMemory(benchmark::State& state) {
    for (auto _ : state) {
        TestWorld world;
        const SlowScreen screen(world);
        LoadPartyScene(world, "FirstToFiveDemo");
        Find<Landing::FirstToFiveViewManager>()->bestOfN = 19; // so that it lasts
        std::vector<double> bytesAfterRound;
        for (int round = 0; round < 9; ++round) {
            StepUntil([] { return bool(Find<PartyGameCore>()); });
            StepUntil([] { return bool(Find<Landing::MetaGameSummaryView>()); });
            const struct mallinfo2 heap = mallinfo2();
            bytesAfterRound.push_back(double(heap.uordblks + heap.hblkhd));
        }
        state.counters["ninthToSecond%"] = 100 * bytesAfterRound[8] / bytesAfterRound[1];
        world.TakeErrors();
    }
}
BENCHMARK(PartyMatchMemory)->Iterations(1)->Unit(benchmark::kSecond);
