/*
 * Follows the distance between two nodes, whichever of them moves. A frame without both adds no
 * value, so a movement is neither continued nor ended by it.
 */
#include "pose/fitness/FitnessMoveTwoNodeDistanceEventEmitter.h"

#include "pose/body/PoseUtils.h"

void FitnessMoveTwoNodeDistanceEventEmitter::UpdatePose(const Pose& pose, double frameTime) {
    signalHistory_.UpdateCurrentFrameTime(frameTime);
    const PoseNode& first = pose.nodes.at(nodeIndex1_);
    const PoseNode& second = pose.nodes.at(nodeIndex2_);
    if (!first.isDetected || !second.isDetected)
        return;
    const double distance = PoseUtils::NodeDistance(first, second);
    // The base class looks for rises, so a distance that should shrink is negated: from 100 to 25
    // pixels, the signal goes from -100 to -25 and rises by 75.
    FollowSignal(direction_ == FitnessMoveEventValueDirection::Increase ? distance : -distance, frameTime);
}

void FitnessMoveTwoNodeDistanceEventEmitter::Describe(FitnessMoveEvent& event, double amplitude) const {
    event.type = FitnessMoveEventType::TwoNodeDistanceEvent;
    event.twoNodeDistanceEventAmplitude = amplitude;
    event.twoNodeDistanceEventNodeIndex1 = nodeIndex1_;
    event.twoNodeDistanceEventNodeIndex2 = nodeIndex2_;
    event.twoNodeDistanceEventDirection = direction_;
}
