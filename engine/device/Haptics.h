#pragma once

#include "engine/async/Event.h"
#include "engine/core/World.h"

enum class HapticKind { LightImpact, MediumImpact, HeavyImpact, RigidImpact };

// Taps that the hand feels. A desktop has no motor for them, so only listeners notice: tests, for one.
class Haptics {
public:
    static Haptics& Current() { return World::Current().services.Get<Haptics>(); }

    void Play(HapticKind kind) const { played.Raise(kind); }

    Event<HapticKind> played;
};
