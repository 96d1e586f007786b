#pragma once

#include <chrono>

// Of the system's clock, on any thread. Only differences mean something.
inline double SteadySeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
