#pragma once

#include "engine/render/Color.h"

namespace BunnyHop {

// A sample of a signal. The time is real seconds since the start, too large for a float after some minutes.
struct TimedValue {
    double time = 0;
    float value = 0;

    bool operator==(const TimedValue&) const = default;
};

} // namespace BunnyHop
