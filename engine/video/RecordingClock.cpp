#include "engine/video/RecordingClock.h"

#include "engine/core/Time.h"

#include <cmath>

RecordingClock::RecordingClock() : start_(Now().realSeconds()) {}

std::int64_t RecordingClock::nanoseconds() const { return At(Now().realSeconds()); }
std::int64_t RecordingClock::At(double realSeconds) const {
    return std::llround((realSeconds - start_) * 1e9);
}
