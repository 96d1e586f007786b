#include "engine/core/World.h"

#include "engine/core/ProcessValue.h"
#include "engine/core/ThreadPool.h"

static World* currentWorld = nullptr;

World& World::Current() { return *currentWorld; }
const Time& Now() { return World::Current().time; }
Random& Chance() { return World::Current().random; }

World::World(ClockSource clockSource) : time(clockSource), threads(std::make_unique<ThreadPool>()) {
    currentWorld = this;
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
    components.CallLateFrame();

    layingOut.Raise();
    drawing.Raise();
    endOfFrameWaits.Check();

    scenes.DestroyMarked();
    components.RemoveStopped();
    scenes.FreeDestroyed();
}
