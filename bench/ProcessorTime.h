#pragma once

#include <ctime>

// How long the processor has worked for somebody. Waiting doesn't count, so a busy machine changes little.
inline double ProcessorSeconds(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

inline double ThreadSeconds() { return ProcessorSeconds(CLOCK_THREAD_CPUTIME_ID); }
inline double ThreadMilliseconds() { return 1e3 * ThreadSeconds(); }
inline double ProcessSeconds() { return ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID); } // all its threads
