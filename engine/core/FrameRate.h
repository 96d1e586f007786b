#pragma once

#include "engine/core/World.h"

// How many pictures a second the program draws, as nearly as they fit the display's refreshes.
struct FrameRate {
    float target = 60;

    static FrameRate& Current() { return World::Current().services.Get<FrameRate>(); }
};
