// Whether the party's minigames are fair and reward skill, and whether a match keeps its memory. The poses
// come straight from the drawn players; bench/games plays through the network.
#include "engine/camera/Cameras.h"
#include "engine/camera/DriverCamera.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/core/Threads.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestDriver.h"
#include "engine/testing/TestWorld.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/JambooParty.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/match/FirstToFiveViewManager.h"
#include "games/party/match/MetaGameSummaryView.h"
#include "games/party/match/RouletteWheelBehaviour.h"
#include "games/party/minigames/Minigames.h"
#include "games/party/testing/TestPoseFeed.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

#include <thread>

using namespace Bomblin;

// Each round is one iteration, so every minigame is played with the seeds 1 to 20.
constexpr int roundCount = 20;

// Searches the whole scene tree anew at each call and gives an empty reference while there is no
// such object, so waits can test the result as a bool.
template <class T> static Ref<T> Find() { return World::Current().scenes.root().FindInChildren<T>(); }

// The condition is tested before the first step, so nothing moves if it holds already. Waiting for
// the workers after each step keeps their results from depending on how fast this loop runs.
static void StepUntil(const std::function<bool()>& condition) {
    while (!condition()) {
        StepWithDrawnPoses();
        WaitForWorkers();
    }
}

// Returns only when the load has ended, so callers can look up objects of the scene at once. The
// load goes on only while the world is stepped, which is why it is not simply awaited.
static void LoadPartyScene(
    TestWorld& world, const std::string& name, const std::shared_ptr<CameraDevice>& camera = nullptr) {
    PlayWithoutNetwork();
    if (camera) {
        world.services.Get<Cameras>().Replace({camera});
        VirtualPlayers::Current().Expect(playerCount);
    }
    GameCatalogue games;
    AddJambooParty(games);
    games.RegisterScenes(world.scenes);
    const Task<Ref<SceneObject>> load = world.scenes.Load(name, LoadMode::Single);
    StepUntil([&] { return !load.IsRunning(); });
}

// SetBuild names no player, so the child is made with the build of 1.25, kept as a copy while the
// normal build is restored, and then put back at index 1 alone.
static void MakeRightPlayerAChild() {
    VirtualPlayers& players = VirtualPlayers::Current();
    players.Expect(playerCount);
    players.SetBuild({.height = 1.25f});
    const virtualplayer::VirtualPlayer child = players[1];
    players.SetBuild({});
    players[1] = child;
}

enum class RightPlayer { Equal, Child, StandsStill };

// The left player is a good one.
static void PartyRounds(benchmark::State& state, RightPlayer rightPlayer) {
    const Minigame& minigame = Minigames().at(state.range());
    state.SetLabel(minigame.sceneName());
    double leftWins = 0, rightWins = 0, seconds = 0;
    int seed = 0;
    for (auto _ : state) {
        TestWorld world;
        // The seed starts anew for each minigame and each kind of right player, so round 7 has the
        // seed 7 in all of them and their results can be compared.
        world.random.Seed(++seed);
        if (rightPlayer == RightPlayer::Child)
            MakeRightPlayerAChild();
        LoadPartyScene(world, minigame.sceneName() + "Demo");
        for (const Ref<DemoPlayerBase>& player : ActiveScene().FindAllInChildren<DemoPlayerBase>())
            player->ownSkill = player->playerIndex == 1 && rightPlayer == RightPlayer::StandsStill
                ? DemoSkill::StandingStill()
                : DemoSkill::Good();

        const Ref<PartyGameCore> core = Find<PartyGameCore>();
        // Compares by order, not for equality, so a state after Ending that comes within the same
        // step also ends the wait.
        StepUntil([&] { return core->state().value() >= PartyGameCore::GameState::Ending; });
        const auto [left, right] = core->scores();
        // A draw raises neither count, so both together can stay below the 20 rounds.
        leftWins += left > right;
        rightWins += right > left;
        // Each round has a world of its own, so its clock is taken as the length of the round,
        // with the steps of loading included.
        seconds += Now().gameSeconds();
        world.TakeErrors(); // there is no backend
    }
    state.counters["leftWins"] = leftWins;
    state.counters["rightWins"] = rightWins;
    state.counters["secondsOfARound"] = seconds / seed;
}

// DenseRange includes its end, hence the minus one: six minigames would give the arguments 0 to 5,
// which PartyRounds uses as index.
static void ForEveryMinigame(benchmark::internal::Benchmark* rounds) {
    rounds->DenseRange(0, int(Minigames().size()) - 1)->Iterations(roundCount)->Unit(benchmark::kSecond);
}

// Both players have the same skill and build here, so a clear gap between leftWins and rightWins
// means that a side has an advantage.
BENCHMARK_CAPTURE(PartyRounds, Fairness, RightPlayer::Equal)->Apply(ForEveryMinigame);
BENCHMARK_CAPTURE(PartyRounds, AdultAgainstChild, RightPlayer::Child)->Apply(ForEveryMinigame);
BENCHMARK_CAPTURE(PartyRounds, Skill, RightPlayer::StandsStill)->Apply(ForEveryMinigame);

// Draws a picture each second: enough to bring all pictures to the graphics card.
class SlowScreen {
public:
    // The handler holds this object and the world by reference, so the world must not draw any
    // more once the screen is gone.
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
            // Both waits are needed to tell rounds apart. Without the first, the summary of the
            // round before could still be there and end the second at once.
            StepUntil([] { return bool(Find<PartyGameCore>()); });
            StepUntil([] { return bool(Find<Landing::MetaGameSummaryView>()); });
            // Large blocks are mapped outside the heap's arenas and are counted in hblkhd only, so
            // the sum of both is what the program holds.
            const struct mallinfo2 heap = mallinfo2();
            bytesAfterRound.push_back(double(heap.uordblks + heap.hblkhd));
        }
        // Index 1 is the second round, so what the first round loads once does not count as
        // growth. 200 MB that become 210 MB give 105.
        state.counters["ninthToSecond%"] = 100 * bytesAfterRound[8] / bytesAfterRound[1];
        world.TakeErrors();
    }
}
BENCHMARK(PartyMatchMemory)->Iterations(1)->Unit(benchmark::kSecond);

// ---- From the wheel to the minigame ------------------------------------------------------------------

// A real camera, which takes some time to open.
class SlowDriver : public TestDriver {
public:
    // YUYV takes two bytes for each pixel, so a picture has 1280 * 720 * 2 = 1843200 bytes, all
    // zero. The size is static and can thus be used before the base is constructed.
    explicit SlowDriver(double openingSeconds)
        : TestDriver({{V4L2_PIX_FMT_YUYV, size, 30}}, std::vector<std::uint8_t>(size.x * size.y * 2)),
          openingSeconds_(openingSeconds) {}

    int Open(const std::filesystem::path& device) const override {
        std::this_thread::sleep_for(std::chrono::duration<double>(openingSeconds_));
        return TestDriver::Open(device);
    }

private:
    static constexpr glm::ivec2 size {1280, 720};

    double openingSeconds_;
};

// From the wheel's stop to the camera's first picture in the minigame, without the second in which everybody
// sees what was picked.
static void FromTheWheelToTheMinigame(benchmark::State& state, double cameraOpeningSeconds) {
    constexpr double pickSeconds = 1;
    const glm::ivec2 screenSize = Screen::Current().size();
    Screen::Current().SetSize({480, 270});
    for (auto _ : state) {
        TestWorld world;
        Screen::Current().Show(world);
        LoadPartyScene(world, "FirstToFiveDemo",
            DriverCamera::List(std::make_shared<SlowDriver>(cameraOpeningSeconds)).at(0));
        // Runs in real time, unlike StepUntil, because the camera's opening is a real sleep. A
        // turn of 5 ms sleeps for about 12 ms more; one of 30 ms does not sleep, and the next step
        // gets the 30 ms.
        const auto playUntil = [](const std::function<bool()>& condition) {
            for (double last = SteadySeconds(); !condition();) {
                const double now = SteadySeconds();
                Feed(DetectionOf({PointsOfDrawnPlayer(0), PointsOfDrawnPlayer(1)}));
                World::Current().Step(float(now - last));
                last = now;
                std::this_thread::sleep_for(std::chrono::duration<double>(now + 1 / 60.0 - SteadySeconds()));
            }
        };

        playUntil([] { return bool(Find<Landing::RouletteWheelBehaviour>()); });
        // Asked for before the wheel starts, so that the pick cannot pass unnoticed.
        const Task<std::tuple<int>> pick = Find<Landing::RouletteWheelBehaviour>()->selectedIndex.Next();
        Forget(Find<Landing::RouletteWheelBehaviour>()->StartSpinning());
        playUntil([&] { return !pick.IsRunning(); });
        const double stop = SteadySeconds();
        playUntil([] {
            const Ref<PartyGameCore> core = Find<PartyGameCore>();
            return core && core->state().value() != PartyGameCore::GameState::Initializing;
        });
        // If the minigame is ready 1.4 s after the stop, 0.4 s are reported.
        state.SetIterationTime(SteadySeconds() - stop - pickSeconds);
        world.TakeErrors();
    }
    // The screen is shared beyond the worlds of this benchmark, so later ones need its old size
    // back.
    Screen::Current().SetSize(screenSize);
}
BENCHMARK_CAPTURE(FromTheWheelToTheMinigame, QuickCamera, 0.0)
    ->Iterations(3)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FromTheWheelToTheMinigame, SlowCamera, 1.0)
    ->Iterations(3)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
