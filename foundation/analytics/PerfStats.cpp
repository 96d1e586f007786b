#include "foundation/analytics/PerfStats.h"

#include "engine/core/Time.h"

void PerfStats::OnFrame() {
    ++frameCount_;
    seconds_ += Now().unscaledFrameSeconds();
    if (seconds_ <= interval)
        return;
    lastFpsAvg = float(frameCount_ / seconds_);
    frameCount_ = 0;
    seconds_ = 0;
}
