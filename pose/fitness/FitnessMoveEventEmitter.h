#pragma once

#include "pose/body/Pose.h"
#include "pose/common/SignalHistory.h"
#include "pose/fitness/FitnessMoveEvent.h"

// Watches one signal of a body that rises while it moves in a certain direction. When it stops rising after
// more than so many inches, that is an event. Each kind of signal has a class of its own.
class FitnessMoveEventEmitter {
public:
    virtual ~FitnessMoveEventEmitter() = default;

    double longestStandstill = 0; // seconds for which the signal may stay as it is while it rises

    void UpdatePixelPerInch(double pixelPerInch) { pixelPerInch_ = pixelPerInch; }
    virtual std::optional<FitnessMoveEvent> UpdatePose(const Pose& pose, double frameTime) = 0;

    const SignalHistory& signalHistory() const { return signalHistory_; }

protected:
    static constexpr double historyTimeWindow = 3; // seconds

    // All events are like this one, but for their times and amplitudes.
    FitnessMoveEventEmitter(FitnessMoveEvent event, double thresholdInInch)
        : event_(std::move(event)), thresholdInInch_(thresholdInInch) {}

    static double SignalOf(const cv::Point2d& way, FitnessMoveEventDirection direction);

    std::optional<FitnessMoveEvent> FollowSignal(double value, double frameTime);
    std::optional<FitnessMoveEvent> FollowChange(const SignalHistory::ValDiff& change, double frameTime);

    const std::vector<int>& nodeIndexes() const { return event_.nodeIndexes; }

    SignalHistory signalHistory_ {historyTimeWindow};
    double pixelPerInch_ = 0; // nothing happens until it is known

private:
    FitnessMoveEvent event_;
    double thresholdInInch_;
    double accumulatedDiff_ = 0; // pixels that the signal has risen without a stop
    double lastRiseFrameTime_ = 0;
};
