#pragma once

#include "engine/core/World.h"

// How many pictures a second the program draws at most, also on a display that could show more.
struct FrameRate {
    float target = 60;

    static FrameRate& Current() { return World::Current().services.Get<FrameRate>(); }
};
