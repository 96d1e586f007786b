#pragma once

#include "engine/core/Time.h"

#include <cstdint>

// Counts real time while it runs.
class Stopwatch {
public:
    void Start() {
        if (!isRunning_)
            start_ = Now().realSeconds();
        isRunning_ = true;
    }

    void Stop() {
        seconds_ = seconds();
        isRunning_ = false;
    }

    void Restart() { // from zero
        *this = Stopwatch();
        Start();
    }

    double seconds() const { return seconds_ + (isRunning_ ? Now().realSeconds() - start_ : 0); }
    std::int64_t milliseconds() const { return std::int64_t(seconds() * 1000); }

private:
    bool isRunning_ = false;
    double start_ = 0;
    double seconds_ = 0; // before the last start
};
