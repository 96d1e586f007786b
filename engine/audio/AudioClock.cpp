#include "engine/audio/AudioClock.h"

#include <cmath>

void AudioClock::BlockBegins(double mixedSeconds, double realSeconds) {
    static constexpr double longestJitter = 0.1; // more is a gap in the sound
    static constexpr double adjustment = 0.02;
    const double error = mixedSeconds - AtRealTime(realSeconds);
    if (!hasBegun_ || std::abs(error) > longestJitter)
        ahead_ += error;
    else
        ahead_ += error * adjustment;
    hasBegun_ = true;
}
