#include "engine/core/World.h"

#include "engine/core/ProcessValue.h"
#include "engine/core/ThreadPool.h"

#include <malloc.h>

static World* currentWorld = nullptr;

// Pictures of some megabytes come and go in every frame. Their memory stays with the process: fresh pages
// from the system take longer than all the work on a picture. So that this is not much, the threads share a
// few arenas. Otherwise each of some forty has one, whose free end not even malloc_trim gives back.
static void KeepFreedMemory() {
    mallopt(M_ARENA_MAX, 4);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
}

World& World::Current() { return *currentWorld; }
const Time& Now() { return World::Current().time; }
Random& Rng() { return World::Current().random; }

World::World(ClockSource clockSource) : time(clockSource) {
    currentWorld = this;
    KeepFreedMemory(); // before there are threads
    threads = std::make_unique<ThreadPool>();
    ProcessValueBase::ResetAll();
}

World::~World() {
    scenes.DestroyAll();
    lifetime_.End();
    threads->Finish(); // what is on a worker comes back and ends here
    scenes.FreeDestroyed();
    services.EndAll();
}

void World::Step(float seconds) {
    time.BeginFrame(seconds);
    threads->RunMainThreadCalls();
    frameBeginning.Raise();

    while (time.BeginPhysicsStep()) {
        components.CallPhysicsStep();
        physicsStepping.Raise();
        physicsStepWaits.Check();
    }

    components.CallFrame();
    frameWaits.Check();
    lateFrameBeginning.Raise();
    components.CallLateFrame();

    layingOut.Raise();
    drawing.Raise();
    endOfFrameWaits.Check();
    frameEnding.Raise();

    scenes.DestroyMarked();
    components.RemoveStopped();
    scenes.FreeDestroyed();
}
