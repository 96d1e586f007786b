/*
 * Collects frame rates, the size of the camera's picture and memory use in public fields, which
 * TrackGamePlayStats reads. OnStart sets up the pose subscription and the timers; after that
 * OnFrame samples the drawing rate and HandlePoseResult works out the detection rate. Tracking
 * gates the drawing rate, memory and the extremes, while the picture size and the detection
 * average are updated regardless.
 */
#include "foundation/analytics/MetricsTracker.h"

#include "engine/core/Log.h"
#include "engine/core/Rounding.h"
#include "engine/device/Machine.h"
#include "foundation/analytics/PerfStats.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <cmath>
#include <fmt/format.h>

constexpr float secondsBetweenMemoryReadings = 1;

// A negative min means unset: from -1 and -1, a value of 30 gives 30 and 30, and 24 then gives 24
// and 30.
static void Widen(int& min, int& max, int value) {
    min = min < 0 ? value : std::min(min, value);
    max = std::max(max, value);
}

void MetricsTracker::OnStart() {
    if (detectionManager)
        detectionManager->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection& result) { HandlePoseResult(result); });
    // Counting the memory stops all threads that want some.
    CallEvery(secondsBetweenMemoryReadings, [this] {
        if (isTracking_)
            ReadMemory();
    });
    // Read once here, so switching showLog on later starts no timer.
    if (showLog)
        CallEvery(float(logInterval), [this] { LogFigures(); });
}

void MetricsTracker::StartTracking() {
    isTracking_ = true;
    // Gives memory figures at once instead of at the next timer tick.
    ReadMemory();
}

void MetricsTracker::ReadMemory() {
    const MemoryUse memory = ReadMemoryUse();
    allocatedRam = memory.allocated;
    reservedRam = memory.resident;
    monoRam = memory.allocated;
}

void MetricsTracker::OnFrame() {
    if (!isTracking_ || !renderingFPS)
        return;
    // This is the average of a whole interval, so the extremes are those of averages, not of
    // single frames.
    averageRenderingFPS = RoundHalfToEven(renderingFPS->lastFpsAvg);
    Widen(minRenderingFPS, maxRenderingFPS, averageRenderingFPS);
}

void MetricsTracker::HandlePoseResult(const PoseDetection& poseResult) {
    frameWidth = RoundHalfToEven(poseResult.frameSize.x);
    frameHeight = RoundHalfToEven(poseResult.frameSize.y);

    ++detectionIntervalFrameCount_;
    elapsedTime_ += poseResult.runningTimeInSeconds;
    // Time here is what the detector spent running, not time on the clock. At 0.06 s a result, the
    // 84th brings it to 5.04 s, past the default 5, and the rate is 84 / 5.04, rounded to 17.
    // Until the next interval is full, that average stands.
    if (elapsedTime_ > detectionInterval) {
        averageDetectionFPS = RoundHalfToEven(detectionIntervalFrameCount_ / elapsedTime_);
        detectionIntervalFrameCount_ = 0;
        elapsedTime_ = 0;
    }
    if (isTracking_)
        Widen(minDetectionFPS, maxDetectionFPS, averageDetectionFPS);
}

void MetricsTracker::LogFigures() const {
    Log(LogLevel::Line,
        fmt::format("MetricsTracker averageRenderingFPS: {} minRenderingFPS {} maxRenderingFPS {}",
            averageRenderingFPS, minRenderingFPS, maxRenderingFPS));
    Log(LogLevel::Line,
        fmt::format("MetricsTracker averageDetectionFPS: {} minDetectionFPS {} maxDetectionFPS {}",
            averageDetectionFPS, minDetectionFPS, maxDetectionFPS));
    Log(LogLevel::Line,
        fmt::format(
            "MetricsTracker allocatedRam: {} reservedRam {} monoRam {}", allocatedRam, reservedRam, monoRam));
}
