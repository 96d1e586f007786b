#pragma once

#include "engine/async/Event.h"
#include "engine/async/FrameWaits.h"
#include "engine/core/Application.h"
#include "engine/core/Random.h"
#include "engine/core/Services.h"
#include "engine/core/Time.h"
#include "engine/scene/RunningComponents.h"
#include "engine/scene/Scenes.h"

#include <memory>

class ThreadPool;

// Owns everything that runs. The program makes one, each test its own; there is one at a time.
class World {
public:
    explicit World(ClockSource clockSource = ClockSource::System);
    ~World();

    static World& Current();

    // Runs one frame, as long as the last one took. After a hiccup the caller had better say less than
    // that, for physics makes up for all of it.
    void Step(float seconds);

    Time time;
    Random random;
    Scenes scenes;
    Application application;
    Services services; // `World::Current().services.Get<Physics>()`

    Event<> frameBeginning;     // what people did since the last frame is delivered
    Event<> physicsStepping;    // for the solvers, after every OnPhysicsStep
    Event<> lateFrameBeginning; // from here on, bodies stand where they are drawn
    Event<> layingOut;          // after every OnLateFrame: all that must be in place before it is drawn
    Event<> drawing;
    Event<> frameEnding; // nothing is drawn or recorded any more

    FrameWaits frameWaits;
    FrameWaits physicsStepWaits;
    FrameWaits endOfFrameWaits;
    RunningComponents components;
    std::unique_ptr<ThreadPool> threads;

    // Everything that waits ends with the World.
    const CancellationToken& lifetime() const { return lifetime_; }

private:
    Lifetime lifetime_;
};
