/*
 * Adds up the changes of several nodes in each frame and follows the sum as one movement. It calls
 * FollowChange directly, since the sum is a change already, while FollowSignal would take the
 * difference between two sums.
 */
#include "pose/fitness/FitnessMoveMultiNodeEventEmitter.h"

void FitnessMoveMultiNodeEventEmitter::UpdatePose(const Pose& pose, double frameTime) {
    SignalHistory::ValDiff sum;
    for (std::size_t i = 0; i < nodeSignalHistoryList_.size(); ++i) {
        SignalHistory& history = nodeSignalHistoryList_[i];
        if (const PoseNode& node = pose.nodes.at(nodeIndexes_[i]); node.isDetected) {
            history.UpdateCurrentFrameTime(frameTime);
            history.AddNewVal(SignalOf(node.ToPoint(), direction_), frameTime);
        }
        const SignalHistory::ValDiff change = history.GetCurrentValDiff();
        sum.hasDiff |= change.hasDiff;
        // The sum is not averaged: one node that rises 60 pixels beside one at rest gives 6 inches
        // at 10 pixels to the inch.
        sum.diff += change.diff;
        // Zero means that no node has given a start time yet.
        if (sum.previousFrameTime == 0)
            sum.previousFrameTime = change.previousFrameTime;
    }
    signalHistory_.UpdateCurrentFrameTime(frameTime);
    if (pixelPerInch_ == 0 || !sum.hasDiff)
        return;
    // This history therefore holds changes, not places.
    signalHistory_.AddNewVal(sum.diff, frameTime);
    FollowChange(sum, frameTime);
}

void FitnessMoveMultiNodeEventEmitter::Describe(FitnessMoveEvent& event, double amplitude) const {
    event.type = FitnessMoveEventType::MultiNodeEvent;
    event.multiNodeEventAmplitude = amplitude;
    event.multiNodeEventNodeIndexes = nodeIndexes_;
    event.multiNodeEventDirection = direction_;
}
