/*
 * Plays the reward show in real time, from its loading until the home scene is active, and finds
 * the frame in which the main thread works longest. A fresh world gets a data folder, a virtual
 * camera, the reward managers and two scenes. The loop then steps that world about 60 times a
 * second and takes the thread's processor time around each step. The findings leave as two
 * counters, not as the benchmark's own time.
 */
#include "bench/ProcessorTime.h"
#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/DataFolder.h"
#include "engine/core/SteadySeconds.h"
#include "engine/core/World.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Screen.h"
#include "engine/render/text/TextBlock.h"
#include "gameframework/rewards/RewardManagers.h"
#include "gameframework/rewards/RewardsDemo.h"
#include "progression/testing/SampleMods.h"

#include <benchmark/benchmark.h>

#include <thread>

// To reach: no frame of the show after a game takes the main thread over 16 ms, without drawing.

static constexpr double frameSeconds = 1 / 60.0;

static void FramesOfTheRewardShow(benchmark::State& state) {
    const std::filesystem::path data = std::filesystem::temp_directory_path() / "zumalo-rewards-benchmark";
    double longest = 0;
    int slowFrames = 0;
    for (auto _ : state) {
        World world;
        SetDataFolder(data);
        world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(512, 288))});
        AddRewardManagers({SampleMods()});
        world.scenes.Register("RewardsDemo", BuildRewardsDemo);
        // Left empty, as only its name matters: the loop below ends once it is active.
        world.scenes.Register("HomeUIScene", [](SceneObject&) {});
        Forget(world.scenes.Load("RewardsDemo", LoadMode::Single));
        Screen::Current().EnsureOpen();
        VirtualPlayers::Current(); // has just played the game
        TextBlock().Set("0", {});  // nor are these the first text and picture of the evening
        const RenderTarget picture({1, 1});
        double last = SteadySeconds();
        // Ends the loop after 60 seconds of the game's clock if the home scene has not come up.
        while (ActiveScene().name != "HomeUIScene" && Now().gameSeconds() < 60) {
            const double now = SteadySeconds();
            const double start = ThreadMilliseconds();
            // The exchange returns the previous frame's time and stores this one's. After a stall
            // of 0.3 s the world moves on by 0.1 s only.
            world.Step(float(std::min(now - std::exchange(last, now), 0.1)));
            const double milliseconds = ThreadMilliseconds() - start;
            longest = std::max(longest, milliseconds);
            slowFrames += milliseconds > 16;
            std::this_thread::sleep_for(std::chrono::duration<double>(now + frameSeconds - SteadySeconds()));
        }
    }
    std::filesystem::remove_all(data);
    state.counters["longest frame ms"] = longest;
    state.counters["frames over 16 ms"] = slowFrames;
}
BENCHMARK(FramesOfTheRewardShow)->Unit(benchmark::kMillisecond)->Iterations(1);
