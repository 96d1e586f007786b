#include "pose/fitness/FitnessMoveTwoNodeDistanceEventEmitter.h"

#include "pose/body/PoseUtils.h"

FitnessMoveTwoNodeDistanceEventEmitter::FitnessMoveTwoNodeDistanceEventEmitter(std::string tag,
    int nodeIndex1, int nodeIndex2, FitnessMoveEventValueDirection direction, double thresholdInInch)
    : FitnessMoveEventEmitter(
        {.type = FitnessMoveEventType::TwoNodeDistanceEvent,
            .tag = std::move(tag),
            .nodeIndexes = {nodeIndex1, nodeIndex2},
            .directionText = direction == FitnessMoveEventValueDirection::Increase ? "Up" : "Down"},
        thresholdInInch),
      direction_(direction) {}

std::optional<FitnessMoveEvent> FitnessMoveTwoNodeDistanceEventEmitter::UpdatePose(
    const Pose& pose, double frameTime) {
    signalHistory_.UpdateCurrentFrameTime(frameTime);
    const PoseNode& first = pose.nodes.at(nodeIndexes()[0]);
    const PoseNode& second = pose.nodes.at(nodeIndexes()[1]);
    if (!first.isDetected || !second.isDetected)
        return std::nullopt;
    const double distance = PoseUtils::NodeDistance(first, second);
    return FollowSignal(
        direction_ == FitnessMoveEventValueDirection::Increase ? distance : -distance, frameTime);
}
