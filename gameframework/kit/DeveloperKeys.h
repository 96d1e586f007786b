#pragma once

#include "engine/core/World.h"
#include "engine/input/Keys.h"

// The keys that take developers through a game: they pass time, score and win levels. Whatever has such keys
// listens to them when used by itself; the games' scenes switch them off in production.
struct DeveloperKeys {
    bool areOn = true;

    static DeveloperKeys& Current() { return World::Current().services.Get<DeveloperKeys>(); }
};

inline bool DeveloperKeyWentDown(Key key) { return DeveloperKeys::Current().areOn && WentDown(key); }
