#include "engine/device/Standby.h"

#include "engine/core/World.h"

#include <ctime>

static double SecondsOf(clockid_t clock) {
    timespec time {};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// One of these clocks stands still while the machine sleeps.
static double SecondsAsleep() {
    const double sinceStart = SecondsOf(CLOCK_BOOTTIME);
    return sinceStart - SecondsOf(CLOCK_MONOTONIC);
}

Standby& Standby::Current() { return World::Current().services.Get<Standby>(); }

Standby::Standby() : secondsAsleep_(SecondsAsleep()) {
    World& world = World::Current();
    world.frameBeginning.Subscribe(world.lifetime(), [this] { Look(); });
}

void Standby::Look() {
    constexpr double shortest = 1;
    if (const double seconds = SecondsAsleep(); seconds > secondsAsleep_ + shortest) {
        secondsAsleep_ = seconds;
        ended.Raise();
    }
}
