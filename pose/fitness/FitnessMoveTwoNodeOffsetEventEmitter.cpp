/*
 * Follows the place of the second node relative to the first, so a body that moves as a whole
 * leaves the signal as it is.
 */
#include "pose/fitness/FitnessMoveTwoNodeOffsetEventEmitter.h"

void FitnessMoveTwoNodeOffsetEventEmitter::UpdatePose(const Pose& pose, double frameTime) {
    // Set here as well as in FollowSignal, which isn't called when a node is missing.
    signalHistory_.UpdateCurrentFrameTime(frameTime);
    const PoseNode& first = pose.nodes.at(nodeIndex1_);
    const PoseNode& second = pose.nodes.at(nodeIndex2_);
    if (first.isDetected && second.isDetected)
        FollowSignal(SignalOf(second.ToPoint() - first.ToPoint(), direction_), frameTime);
}

void FitnessMoveTwoNodeOffsetEventEmitter::Describe(FitnessMoveEvent& event, double amplitude) const {
    event.type = FitnessMoveEventType::TwoNodeOffsetEvent;
    event.twoNodeOffsetEventAmplitude = amplitude;
    event.twoNodeOffsetEventNodeIndex1 = nodeIndex1_;
    event.twoNodeOffsetEventNodeIndex2 = nodeIndex2_;
    event.twoNodeOffsetEventDirection = direction_;
}
