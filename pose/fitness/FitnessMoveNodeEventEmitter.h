/*
 * Declares the emitter for a single node. The base class finds the movements; this class supplies
 * the signal in UpdatePose and, once a movement is large enough, the event's own fields in
 * Describe.
 */
#pragma once

#include "pose/fitness/FitnessMoveEventEmitter.h"

// One node moves.
class FitnessMoveNodeEventEmitter : public FitnessMoveEventEmitter {
public:
    FitnessMoveNodeEventEmitter(std::shared_ptr<FitnessMoveEventPool> eventPool, std::string tag,
        int nodeIndex, FitnessMoveEventDirection direction, double thresholdInInch)
        : FitnessMoveEventEmitter(std::move(eventPool), std::move(tag), thresholdInInch),
          nodeIndex_(nodeIndex),
          direction_(direction) {}

    void UpdatePose(const Pose& pose, double frameTime) override;

protected:
    void Describe(FitnessMoveEvent& event, double amplitude) const override;

private:
    int nodeIndex_;
    FitnessMoveEventDirection direction_;
};
