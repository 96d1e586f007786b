#include "pose/fitness/FitnessMoveNodeEventEmitter.h"

#include "engine/core/Names.h"

FitnessMoveNodeEventEmitter::FitnessMoveNodeEventEmitter(
    std::string tag, int nodeIndex, FitnessMoveEventDirection direction, double thresholdInInch)
    : FitnessMoveEventEmitter({.type = FitnessMoveEventType::NodeEvent,
                                  .tag = std::move(tag),
                                  .nodeIndexes = {nodeIndex},
                                  .directionText = NameOf(direction)},
        thresholdInInch),
      direction_(direction) {}

std::optional<FitnessMoveEvent> FitnessMoveNodeEventEmitter::UpdatePose(const Pose& pose, double frameTime) {
    const PoseNode& node = pose.nodes.at(nodeIndexes()[0]);
    return node.isDetected ? FollowSignal(SignalOf(node.ToPoint(), direction_), frameTime) : std::nullopt;
}
