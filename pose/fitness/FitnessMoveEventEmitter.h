#pragma once

#include "pose/body/Pose.h"
#include "pose/common/SignalHistory.h"
#include "pose/fitness/FitnessMoveEventPool.h"

// Watches one signal of a body that rises while it moves in a certain direction. When it stops rising after
// more than so many inches, the pool gets an event. Each kind of signal has a class of its own.
class FitnessMoveEventEmitter {
public:
    virtual ~FitnessMoveEventEmitter() = default;

    double longestStandstill = 0; // seconds for which the signal may stay as it is while it rises

    void UpdatePixelPerInch(double pixelPerInch) { pixelPerInch_ = pixelPerInch; }
    virtual void UpdatePose(const Pose& pose, double frameTime) = 0;

    const SignalHistory& signalHistory() const { return signalHistory_; }

protected:
    static constexpr double historyTimeWindow = 3; // seconds

    FitnessMoveEventEmitter(
        std::shared_ptr<FitnessMoveEventPool> eventPool, std::string eventTag, double thresholdInInch)
        : eventPool_(std::move(eventPool)),
          eventTag_(std::move(eventTag)),
          thresholdInInch_(thresholdInInch) {}

    static double SignalOf(const cv::Point2d& way, FitnessMoveEventDirection direction);

    void FollowSignal(double value, double frameTime);
    void FollowChange(const SignalHistory::ValDiff& change, double frameTime);

    // Fills in the type and what belongs to it.
    virtual void Describe(FitnessMoveEvent& event, double amplitude) const = 0;

    SignalHistory signalHistory_ {historyTimeWindow};
    double pixelPerInch_ = 0; // nothing happens until it is known

private:
    std::shared_ptr<FitnessMoveEventPool> eventPool_;
    std::string eventTag_;
    double thresholdInInch_;
    double startFrameTime_ = 0;
    double accumulatedDiff_ = 0; // pixels that the signal has risen without a stop
    double lastRiseFrameTime_ = 0;
};
