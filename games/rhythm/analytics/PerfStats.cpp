/*
 * Averages the frame rate over intervals of unscaled time and can show it beside the rate of the
 * latest frame.
 */
#include "games/rhythm/analytics/PerfStats.h"

#include "engine/core/Time.h"

#include <fmt/format.h>

namespace Rhythm {

void PerfStats::OnStart() { intervalStart_ = Now().seconds(Clock::Unscaled); }

void PerfStats::OnFrame() {
    const double now = Now().seconds(Clock::Unscaled);
    ++intervalFrameCount_;
    if (now > intervalStart_ + interval) {
        // Divides by the time that really passed: 301 frames in 5.02 s give 59.96.
        lastFpsAvg = float(intervalFrameCount_ / (now - intervalStart_));
        intervalFrameCount_ = 0;
        intervalStart_ = now;
    }
    if (label && Now().unscaledFrameSeconds() > 0)
        label->SetText(fmt::format("FPS: {:5.1f} {:5.1f}", 1 / Now().unscaledFrameSeconds(), lastFpsAvg));
}

} // namespace Rhythm
