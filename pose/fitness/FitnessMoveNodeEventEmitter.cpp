/*
 * Follows the position of one node along one direction. A frame without the node changes nothing,
 * so a rise goes on when it is seen again.
 */
#include "pose/fitness/FitnessMoveNodeEventEmitter.h"

void FitnessMoveNodeEventEmitter::UpdatePose(const Pose& pose, double frameTime) {
    if (const PoseNode& node = pose.nodes.at(nodeIndex_); node.isDetected)
        FollowSignal(SignalOf(node.ToPoint(), direction_), frameTime);
}

void FitnessMoveNodeEventEmitter::Describe(FitnessMoveEvent& event, double amplitude) const {
    event.type = FitnessMoveEventType::NodeEvent;
    event.nodeEventAmplitude = amplitude;
    event.nodeEventNodeIndex = nodeIndex_;
    event.nodeEventDirection = direction_;
}
