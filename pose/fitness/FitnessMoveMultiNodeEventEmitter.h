#pragma once

#include "pose/fitness/FitnessMoveEventEmitter.h"

// Several nodes move together: their ways are added up. Those that aren't seen go on as before.
class FitnessMoveMultiNodeEventEmitter : public FitnessMoveEventEmitter {
public:
    FitnessMoveMultiNodeEventEmitter(std::string tag, const std::vector<int>& nodeIndexes,
        FitnessMoveEventDirection direction, double thresholdInInch);

    std::optional<FitnessMoveEvent> UpdatePose(const Pose& pose, double frameTime) override;

private:
    FitnessMoveEventDirection direction_;
    std::vector<SignalHistory> nodeSignalHistoryList_;
};
