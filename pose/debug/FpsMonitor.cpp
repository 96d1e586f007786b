/*
 * Counts frames and logs the count once the clock enters a new second.
 */
#include "pose/debug/FpsMonitor.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"

#include <fmt/format.h>

void FpsMonitor::OnFrame() {
    const std::int64_t second = Now().unixMilliseconds() / 1000;
    if (second != curSecond_) {
        // Nothing has been counted at the first frame.
        if (frameCount_ > 0)
            Log(LogLevel::Line, fmt::format("FPS: {}", frameCount_));
        curSecond_ = second;
        frameCount_ = 0;
    }
    ++frameCount_;
}
