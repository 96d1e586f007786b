/*
 * Declares the emitter for the distance between two nodes, where direction_ tells whether a
 * growing or a shrinking distance is the movement to find.
 */
#pragma once

#include "pose/fitness/FitnessMoveEventEmitter.h"

// Two nodes move apart, or together.
class FitnessMoveTwoNodeDistanceEventEmitter : public FitnessMoveEventEmitter {
public:
    FitnessMoveTwoNodeDistanceEventEmitter(std::string tag, int nodeIndex1, int nodeIndex2,
        FitnessMoveEventValueDirection direction, double thresholdInInch);

    std::optional<FitnessMoveEvent> UpdatePose(const Pose& pose, double frameTime) override;

private:
    FitnessMoveEventValueDirection direction_;
};
