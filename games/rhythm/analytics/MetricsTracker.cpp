/*
 * Gathers the figures that describe how a play runs. Each frame while tracking is on, it takes
 * over the rendering rate, updates the extremes, and reads memory and writes the log when their
 * intervals are up. Detections arrive separately through a subscription, and their rate is worked
 * out from inference time.
 */
#include "games/rhythm/analytics/MetricsTracker.h"

#include "engine/core/Log.h"
#include "engine/core/PhysicsTime.h"
#include "engine/core/Rounding.h"

#include <fmt/format.h>

namespace Rhythm {

void MetricsTracker::Rate::NoteExtremes() {
    // A min of -1 would win against any real rate, so the first average replaces it; max needs no
    // such case. Averages of 58, 61 and 55 leave 55 and 61.
    min = min < 0 ? average : std::min(min, average);
    max = std::max(max, average);
}

void MetricsTracker::OnStart() {
    if (detectionManager)
        detectionManager->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection& found) { HandlePoseDetection(found); });
}

void MetricsTracker::OnFrame() {
    if (!isTracking_)
        return;
    rendering.average = int(RoundHalfToEven(renderingFPS->lastFpsAvg));
    rendering.NoteExtremes();
    // With an interval of 0 this holds in each tracked frame.
    if (!lastMemoryTime_ || Now().realSeconds() >= *lastMemoryTime_ + memoryInterval) {
        lastMemoryTime_ = Now().realSeconds();
        memory = ReadMemoryUse();
    }
    if (showLog && (!lastLogTime_ || HasPhysicsRunFor(float(logInterval), *lastLogTime_)))
        LogFigures();
}

void MetricsTracker::LogFigures() {
    lastLogTime_ = Now().physicsSeconds();
    Log(LogLevel::Line,
        fmt::format("MetricsTracker averageRenderingFPS: {} minRenderingFPS {} maxRenderingFPS {}",
            rendering.average, rendering.min, rendering.max));
    Log(LogLevel::Line,
        fmt::format("MetricsTracker averageDetectionFPS: {} minDetectionFPS {} maxDetectionFPS {}",
            detection.average, detection.min, detection.max));
    Log(LogLevel::Line,
        fmt::format(
            "MetricsTracker allocatedRam: {} reservedRam {} monoRam 0", memory.allocated, memory.resident));
}

void MetricsTracker::HandlePoseDetection(const PoseDetection& poseDetection) {
    frameSize = {RoundHalfToEven(poseDetection.frameSize.x), RoundHalfToEven(poseDetection.frameSize.y)};
    ++detectionCount_;
    inferenceSeconds_ += poseDetection.runningTimeInSeconds;
    // 150 detections that took 5.01 s give 29.9, rounded to 30. Until the next interval is full,
    // the average keeps its last value.
    if (inferenceSeconds_ > detectionInterval) {
        detection.average = int(RoundHalfToEven(detectionCount_ / inferenceSeconds_));
        detectionCount_ = 0;
        inferenceSeconds_ = 0;
    }
    if (isTracking_)
        detection.NoteExtremes();
}

} // namespace Rhythm
