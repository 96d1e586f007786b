/*
 * Declares the emitter for a group of nodes, which keeps a history for each of them beside the
 * base class's one for their sum. Threshold and amplitude refer to that sum, not to a single node.
 */
#pragma once

#include "pose/fitness/FitnessMoveEventEmitter.h"

// Several nodes move together: their ways are added up. Those that aren't seen go on as before.
class FitnessMoveMultiNodeEventEmitter : public FitnessMoveEventEmitter {
public:
    FitnessMoveMultiNodeEventEmitter(std::shared_ptr<FitnessMoveEventPool> eventPool, std::string tag,
        std::vector<int> nodeIndexes, FitnessMoveEventDirection direction, double thresholdInInch)
        : FitnessMoveEventEmitter(std::move(eventPool), std::move(tag), thresholdInInch),
          nodeIndexes_(std::move(nodeIndexes)),
          direction_(direction),
          nodeSignalHistoryList_(nodeIndexes_.size(), SignalHistory(historyTimeWindow)) {}

    void UpdatePose(const Pose& pose, double frameTime) override;

protected:
    void Describe(FitnessMoveEvent& event, double amplitude) const override;

private:
    std::vector<int> nodeIndexes_;
    FitnessMoveEventDirection direction_;
    // Runs parallel to nodeIndexes_ and must be declared after it, because the constructor takes
    // the size from that member once the argument has been moved away.
    std::vector<SignalHistory> nodeSignalHistoryList_;
};
