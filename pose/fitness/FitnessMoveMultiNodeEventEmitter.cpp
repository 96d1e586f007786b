#include "pose/fitness/FitnessMoveMultiNodeEventEmitter.h"

#include "engine/core/Names.h"

FitnessMoveMultiNodeEventEmitter::FitnessMoveMultiNodeEventEmitter(std::string tag,
    const std::vector<int>& nodeIndexes, FitnessMoveEventDirection direction, double thresholdInInch)
    : FitnessMoveEventEmitter({.type = FitnessMoveEventType::MultiNodeEvent,
                                  .tag = std::move(tag),
                                  .nodeIndexes = nodeIndexes,
                                  .directionText = NameOf(direction)},
        thresholdInInch),
      direction_(direction),
      nodeSignalHistoryList_(nodeIndexes.size(), SignalHistory(historyTimeWindow)) {}

std::optional<FitnessMoveEvent> FitnessMoveMultiNodeEventEmitter::UpdatePose(
    const Pose& pose, double frameTime) {
    SignalHistory::ValDiff sum;
    for (std::size_t i = 0; i < nodeSignalHistoryList_.size(); ++i) {
        SignalHistory& history = nodeSignalHistoryList_[i];
        if (const PoseNode& node = pose.nodes.at(nodeIndexes()[i]); node.isDetected) {
            history.UpdateCurrentFrameTime(frameTime);
            history.AddNewVal(SignalOf(node.ToPoint(), direction_), frameTime);
        }
        const SignalHistory::ValDiff change = history.GetCurrentValDiff();
        sum.hasDiff |= change.hasDiff;
        sum.diff += change.diff;
        if (sum.previousFrameTime == 0)
            sum.previousFrameTime = change.previousFrameTime;
    }
    signalHistory_.UpdateCurrentFrameTime(frameTime);
    if (pixelPerInch_ == 0 || !sum.hasDiff)
        return std::nullopt;
    signalHistory_.AddNewVal(sum.diff, frameTime);
    return FollowChange(sum, frameTime);
}
