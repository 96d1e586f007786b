#include "pose/fitness/FitnessMoveTwoNodeOffsetEventEmitter.h"

#include "engine/core/Names.h"

FitnessMoveTwoNodeOffsetEventEmitter::FitnessMoveTwoNodeOffsetEventEmitter(std::string tag, int nodeIndex1,
    int nodeIndex2, FitnessMoveEventDirection direction, double thresholdInInch)
    : FitnessMoveEventEmitter({.type = FitnessMoveEventType::TwoNodeOffsetEvent,
                                  .tag = std::move(tag),
                                  .nodeIndexes = {nodeIndex1, nodeIndex2},
                                  .directionText = NameOf(direction)},
        thresholdInInch),
      direction_(direction) {}

std::optional<FitnessMoveEvent> FitnessMoveTwoNodeOffsetEventEmitter::UpdatePose(
    const Pose& pose, double frameTime) {
    signalHistory_.UpdateCurrentFrameTime(frameTime);
    const PoseNode& first = pose.nodes.at(nodeIndexes()[0]);
    const PoseNode& second = pose.nodes.at(nodeIndexes()[1]);
    if (!first.isDetected || !second.isDetected)
        return std::nullopt;
    return FollowSignal(SignalOf(second.ToPoint() - first.ToPoint(), direction_), frameTime);
}
