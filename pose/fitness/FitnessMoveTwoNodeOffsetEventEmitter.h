#pragma once

#include "pose/fitness/FitnessMoveEventEmitter.h"

// The second node moves as seen from the first.
class FitnessMoveTwoNodeOffsetEventEmitter : public FitnessMoveEventEmitter {
public:
    FitnessMoveTwoNodeOffsetEventEmitter(std::string tag, int nodeIndex1, int nodeIndex2,
        FitnessMoveEventDirection direction, double thresholdInInch);

    std::optional<FitnessMoveEvent> UpdatePose(const Pose& pose, double frameTime) override;

private:
    FitnessMoveEventDirection direction_;
};
