#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/DataFolder.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"
#include "engine/render/Screen.h"
#include "gameframework/rewards/RewardManagers.h"
#include "gameframework/rewards/RewardsDemo.h"
#include "progression/testing/SampleMods.h"

#include <benchmark/benchmark.h>

#include <ctime>

// To reach: no frame of the show after a game takes the main thread over 16 ms, without drawing.

static double MillisecondsOfThisThread() {
    timespec time {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

static void FramesOfTheRewardShow(benchmark::State& state) {
    const std::filesystem::path data = std::filesystem::temp_directory_path() / "zumalo-rewards-benchmark";
    double longest = 0;
    int slowFrames = 0;
    for (auto _ : state) {
        World world(ClockSource::Frames);
        SetDataFolder(data);
        world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(512, 288))});
        AddRewardManagers({SampleMods()});
        world.scenes.Register("RewardsDemo", BuildRewardsDemo);
        world.scenes.Register("HomeUIScene", [](SceneObject&) {});
        Forget(world.scenes.Load("RewardsDemo", LoadMode::Single));
        Screen::Current().EnsureOpen();
        while (ActiveScene().name != "HomeUIScene" && Now().gameSeconds() < 60) {
            const double start = MillisecondsOfThisThread();
            world.Step(1.0f / 30);
            const double milliseconds = MillisecondsOfThisThread() - start;
            longest = std::max(longest, milliseconds);
            slowFrames += milliseconds > 16;
            WaitForWorkers();
        }
    }
    std::filesystem::remove_all(data);
    state.counters["longest frame ms"] = longest;
    state.counters["frames over 16 ms"] = slowFrames;
}
BENCHMARK(FramesOfTheRewardShow)->Unit(benchmark::kMillisecond)->Iterations(1);
