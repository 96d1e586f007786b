/*
 * Averages the rates of single frames over an interval and publishes the mean, after skipping the
 * start of the scene.
 */
#include "foundation/performance/FPSCounter.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"

#include <algorithm>
#include <fmt/format.h>

void FPSCounter::OnStart() {
    remainingTimeToSkip_ = timeToSkip;
    remainingTimeInInterval_ = updateInterval;
}

void FPSCounter::OnFrame() {
    const float frameSeconds = Now().frameSeconds();
    if (remainingTimeToSkip_ > 0) {
        remainingTimeToSkip_ -= frameSeconds;
        return;
    }
    // Also keeps the division below from a zero.
    if (frameSeconds <= 0) // in a pause
        return;
    ++frameCount_;
    total_ += Now().scale() / frameSeconds;
    remainingTimeInInterval_ -= frameSeconds;
    if (remainingTimeInInterval_ > 0)
        return;

    // The mean of the rates, not frames by time: frames of 1/60 and 1/20 second give 40.
    const float fps = std::clamp(total_ / float(frameCount_), 0.0f, 300.0f);
    frameCount_ = 0;
    total_ = 0;
    remainingTimeInInterval_ = updateInterval;
    if (!std::exchange(wasLogged_, true))
        Log(LogLevel::Line, fmt::format("FPSCounter: FPS = {}", fps));
    fps_.Set(fps);
}
