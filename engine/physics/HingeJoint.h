#pragma once

#include "engine/physics/Joint.h"

#include <optional>

// Two bodies that turn about a common point.
class HingeJoint : public Joint {
public:
    // All may change at any time; angles in degrees, of our body against the other.
    struct Range {
        float lowest = 0;
        float highest = 0;
    };
    std::optional<Range> range;

    float motorSpeed = 0;  // degrees a second
    float motorTorque = 0; // the most that it may take; 0 switches it off

protected:
    std::shared_ptr<b2JointDef> Define(b2Body& own, b2Body& other) const override;
    void Adjust(b2Joint& joint) const override;
};
