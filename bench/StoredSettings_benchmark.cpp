#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestFolder.h"

#include <benchmark/benchmark.h>

// The main thread waits for this at every change of a setting.
static void WritingOneSetting(benchmark::State& state) {
    const TestFolder folder;
    World world(ClockSource::Frames);
    SetDataFolder(folder.path());
    int value = 0;
    for (auto _ : state)
        Settings().SetInteger("level", ++value);
}
BENCHMARK(WritingOneSetting)->Unit(benchmark::kMicrosecond);
