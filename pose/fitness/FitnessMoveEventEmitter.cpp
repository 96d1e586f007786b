/*
 * Turns a signal that is sampled frame by frame into events. FollowSignal stores a value and hands
 * its change to FollowChange, which adds up rises until the signal falls or stands still for too
 * long, and then gives the pool an event if the sum exceeds the threshold.
 */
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

void FitnessMoveEventEmitter::FollowSignal(double value, double frameTime) {
    signalHistory_.UpdateCurrentFrameTime(frameTime);
    signalHistory_.AddNewVal(value, frameTime);
    const SignalHistory::ValDiff change = signalHistory_.GetCurrentValDiff();
    // The value is stored before this check, so there is something to compare with once the scale
    // is known.
    if (pixelPerInch_ != 0 && change.hasDiff)
        FollowChange(change, frameTime);
}

void FitnessMoveEventEmitter::FollowChange(const SignalHistory::ValDiff& change, double frameTime) {
    if (change.diff > 0) {
        if (accumulatedDiff_ == 0)
            startFrameTime_ = change.previousFrameTime;
        accumulatedDiff_ += change.diff;
        lastRiseFrameTime_ = frameTime;
        return;
    }
    // With longestStandstill at 0, the first frame without a rise ends the movement.
    if (change.diff == 0 && frameTime - lastRiseFrameTime_ < longestStandstill)
        return;
    // The sum is cleared even if it proves too small, so separate rises don't add up. 75 pixels at
    // 10 to the inch give 7.5.
    const double amplitude = std::exchange(accumulatedDiff_, 0) / pixelPerInch_;
    if (amplitude <= thresholdInInch_)
        return;
    FitnessMoveEvent event {.startFrameTime = startFrameTime_, .endFrameTime = frameTime, .tag = eventTag_};
    Describe(event, amplitude);
    eventPool_->AddEvent(std::move(event));
}
