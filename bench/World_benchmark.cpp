/*
 * Times one step of a world under two loads: a thousand coroutines that wait for the next frame,
 * and ten thousand components with a frame method. A bare loop over as many virtual calls, without
 * a world, is the measure for the second load. The steps are of zero seconds, and the work in each
 * is a mere increment, so the time is that of reaching the tasks and components.
 */
#include "engine/async/Waits.h"
#include "engine/core/World.h"

#include <benchmark/benchmark.h>

// Has no end of its own: after each frame it waits for the next.
static Task<void> CountFrames(int* count) {
    while (true) {
        co_await NextFrame();
        ++*count;
    }
}

// To reach: 1 % of a frame.
static void FrameOf1000WaitingTasks(benchmark::State& state) {
    World world(ClockSource::Frames);
    int count = 0;
    for (int i = 0; i < 1'000; ++i)
        Forget(CountFrames(&count));
    for (auto _ : state)
        world.Step(0);
    benchmark::DoNotOptimize(count);
}
BENCHMARK(FrameOf1000WaitingTasks)->Unit(benchmark::kMicrosecond);

class Counter : public Component {
public:
    int count = 0;

    void OnFrame() override { ++count; }
};

static void LoopOf10000VirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<Counter>> counters;
    for (int i = 0; i < 10'000; ++i)
        counters.push_back(std::make_unique<Counter>());
    for (auto _ : state)
        for (const std::unique_ptr<Counter>& counter : counters)
            counter->OnFrame();
}
BENCHMARK(LoopOf10000VirtualCalls)->Unit(benchmark::kMicrosecond);

// To reach: twice the time of the loop.
static void FrameOf10000Components(benchmark::State& state) {
    World world(ClockSource::Frames);
    for (int i = 0; i < 10'000; ++i)
        ActiveScene().Add<Counter>();
    for (auto _ : state)
        world.Step(0);
}
BENCHMARK(FrameOf10000Components)->Unit(benchmark::kMicrosecond);
