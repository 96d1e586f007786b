#include "pose/fitness/FitnessMoveEventEmitter.h"

// Rows grow downwards.
double FitnessMoveEventEmitter::SignalOf(const cv::Point2d& way, FitnessMoveEventDirection direction) {
    switch (direction) {
    case FitnessMoveEventDirection::Up:
        return -way.y;
    case FitnessMoveEventDirection::Down:
        return way.y;
    case FitnessMoveEventDirection::Left:
        return -way.x;
    case FitnessMoveEventDirection::Right:
        return way.x;
    }
    return 0;
}

std::optional<FitnessMoveEvent> FitnessMoveEventEmitter::FollowSignal(double value, double frameTime) {
    signalHistory_.UpdateCurrentFrameTime(frameTime);
    signalHistory_.AddNewVal(value, frameTime);
    const SignalHistory::ValDiff change = signalHistory_.GetCurrentValDiff();
    return pixelPerInch_ != 0 && change.hasDiff ? FollowChange(change, frameTime) : std::nullopt;
}

std::optional<FitnessMoveEvent> FitnessMoveEventEmitter::FollowChange(
    const SignalHistory::ValDiff& change, double frameTime) {
    if (change.diff > 0) {
        if (accumulatedDiff_ == 0)
            event_.startFrameTime = change.previousFrameTime;
        accumulatedDiff_ += change.diff;
        lastRiseFrameTime_ = frameTime;
        return std::nullopt;
    }
    if (change.diff == 0 && frameTime - lastRiseFrameTime_ < longestStandstill)
        return std::nullopt;
    event_.amplitude = std::exchange(accumulatedDiff_, 0) / pixelPerInch_;
    event_.endFrameTime = frameTime;
    return event_.amplitude > thresholdInInch_ ? std::optional(event_) : std::nullopt;
}
