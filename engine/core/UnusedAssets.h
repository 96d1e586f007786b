#pragma once

#include "engine/async/Event.h"

// Whoever keeps files in memory lets go of those that nobody holds any more, when `freeing` is raised. That
// happens by itself in the frame after a single scene has been loaded. After an additional one has gone, call
// World::Current().services.Get<UnusedAssets>().Free().
class UnusedAssets {
public:
    UnusedAssets();

    void Free() const;

    Event<> freeing;
};
