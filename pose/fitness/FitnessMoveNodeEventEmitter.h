#pragma once

#include "pose/fitness/FitnessMoveEventEmitter.h"

// One node moves.
class FitnessMoveNodeEventEmitter : public FitnessMoveEventEmitter {
public:
    FitnessMoveNodeEventEmitter(
        std::string tag, int nodeIndex, FitnessMoveEventDirection direction, double thresholdInInch);

    std::optional<FitnessMoveEvent> UpdatePose(const Pose& pose, double frameTime) override;

private:
    FitnessMoveEventDirection direction_;
};
