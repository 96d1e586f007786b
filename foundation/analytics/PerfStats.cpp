/*
 * Averages the drawing rate over an interval for MetricsTracker to read.
 */
#include "foundation/analytics/PerfStats.h"

#include "engine/core/Time.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

void PerfStats::OnFrame() {
    ++frameCount_;
    seconds_ += Now().unscaledFrameSeconds();
    // At 0.03 s a frame, the 167th reaches 5.01 s, giving 33.3.
    if (seconds_ > interval) {
        lastFpsAvg = float(frameCount_ / seconds_);
        frameCount_ = 0;
        seconds_ = 0;
    }
    if (label)
        label->SetText(fmt::format("FPS: {:5.1f} {:5.1f}", 1 / Now().unscaledFrameSeconds(), lastFpsAvg));
}
