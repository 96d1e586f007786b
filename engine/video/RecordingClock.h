#pragma once

#include <cstdint>

// The time stamps of a recording: nanoseconds since its start, in real time of the World.
class RecordingClock {
public:
    RecordingClock();

    std::int64_t nanoseconds() const;
    std::int64_t At(double realSeconds) const;

private:
    const double start_;
};
