#include "engine/async/Waits.h"
#include "engine/core/World.h"

#include <benchmark/benchmark.h>

// Each pair does the same work, first in the plainest way, then with the engine.

static void CallbacksInAList(benchmark::State& state) {
    int count = 0;
    std::vector<std::function<void()>> callbacks(100'000, [&] { ++count; });
    for (auto _ : state)
        for (const std::function<void()>& callback : callbacks)
            callback();
    benchmark::DoNotOptimize(count);
}
BENCHMARK(CallbacksInAList)->Unit(benchmark::kMicrosecond);

static Task<void> CountFrames(int* count) {
    while (true) {
        co_await NextFrame();
        ++*count;
    }
}

static void TasksThatWaitForTheNextFrame(benchmark::State& state) {
    World world(ClockSource::Frames);
    int count = 0;
    for (int i = 0; i < 100'000; ++i)
        Forget(CountFrames(&count));
    for (auto _ : state)
        world.Step(0);
    benchmark::DoNotOptimize(count);
}
BENCHMARK(TasksThatWaitForTheNextFrame)->Unit(benchmark::kMicrosecond);

class Counter : public Component {
public:
    int count = 0;

    void OnFrame() override { ++count; }
};

static void VirtualCallsInALoop(benchmark::State& state) {
    std::vector<std::unique_ptr<Counter>> counters;
    for (int i = 0; i < 10'000; ++i)
        counters.push_back(std::make_unique<Counter>());
    for (auto _ : state)
        for (const std::unique_ptr<Counter>& counter : counters)
            counter->OnFrame();
}
BENCHMARK(VirtualCallsInALoop)->Unit(benchmark::kMicrosecond);

static void FrameOfComponents(benchmark::State& state) {
    World world(ClockSource::Frames);
    for (int i = 0; i < 10'000; ++i)
        ActiveScene().Add<Counter>();
    for (auto _ : state)
        world.Step(0);
}
BENCHMARK(FrameOfComponents)->Unit(benchmark::kMicrosecond);
