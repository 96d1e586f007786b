#pragma once

#include "engine/physics/Joint.h"

// Holds two bodies rigidly together, as they stand when it begins to work; `connectedAnchor` is not read.
// `reactionForce()` tells how hard they are shaken.
class WeldJoint : public Joint {
protected:
    std::shared_ptr<b2JointDef> Define(b2Body& own, b2Body& other) const override;
    void Adjust(b2Joint&) const override {}
};
