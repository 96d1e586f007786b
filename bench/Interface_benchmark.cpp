#include "engine/core/World.h"
#include "engine/render/Screen.h"
#include "engine/ui/Elements.h"

#include <benchmark/benchmark.h>

// To reach: a screen of 100 elements opens within a frame, 16 ms; texts that stay are not worked out again.

static void AddRows(Canvas& screen, int count) {
    ScrollView& list = AddScrollView(screen);
    for (int i = 0; i < count; ++i) {
        LineLayout& row = AddRow(*list.content);
        AddLabel(row, {.text = "Row " + std::to_string(i)});
        AddButton(row, {.label = "Play", .icon = "play"});
    }
}

static void OpeningAScreenOf100Elements(benchmark::State& state) {
    World world(ClockSource::Frames);
    Screen::Current().Show(world);
    AddRows(AddScreen(ActiveScene()), 1); // fonts and signs are there by now
    world.Step(0.016f);
    for (auto _ : state) {
        Canvas& screen = AddScreen(ActiveScene());
        AddRows(screen, 25); // a row, a label, a button with its own label and sign
        world.Step(0.016f);
        state.PauseTiming();
        screen.object().DestroyNow();
        world.Step(0.016f);
        state.ResumeTiming();
    }
}
BENCHMARK(OpeningAScreenOf100Elements)->Unit(benchmark::kMillisecond);

static void FrameOf200Labels(benchmark::State& state) {
    World world(ClockSource::Frames);
    Screen::Current().Show(world);
    AddRows(AddScreen(ActiveScene()), 100);
    world.Step(0.016f);
    const int before = TextBlock::workCount();
    for (auto _ : state)
        world.Step(0.016f);
    state.counters["texts worked out per frame"] =
        double(TextBlock::workCount() - before) / double(state.iterations());
}
BENCHMARK(FrameOf200Labels)->Unit(benchmark::kMillisecond);
