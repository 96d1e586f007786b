/*
 * Declares the emitter for the offset between two nodes along one direction. Their order matters:
 * with the nose first and a wrist second, Up means that the wrist rises as seen from the nose,
 * which also happens when only the nose sinks.
 */
#pragma once

#include "pose/fitness/FitnessMoveEventEmitter.h"

// The second node moves as seen from the first.
class FitnessMoveTwoNodeOffsetEventEmitter : public FitnessMoveEventEmitter {
public:
    FitnessMoveTwoNodeOffsetEventEmitter(std::shared_ptr<FitnessMoveEventPool> eventPool, std::string tag,
        int nodeIndex1, int nodeIndex2, FitnessMoveEventDirection direction, double thresholdInInch)
        : FitnessMoveEventEmitter(std::move(eventPool), std::move(tag), thresholdInInch),
          nodeIndex1_(nodeIndex1),
          nodeIndex2_(nodeIndex2),
          direction_(direction) {}

    void UpdatePose(const Pose& pose, double frameTime) override;

protected:
    void Describe(FitnessMoveEvent& event, double amplitude) const override;

private:
    int nodeIndex1_;
    int nodeIndex2_;
    FitnessMoveEventDirection direction_;
};
