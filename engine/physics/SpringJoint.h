#pragma once

#include "engine/physics/Joint.h"

// A spring between two bodies.
class SpringJoint : public Joint {
public:
    // All may change at any time.
    float length = 1;       // at rest
    float frequency = 1;    // swings a second; 0 makes it a rod
    float dampingRatio = 0; // at 1 it comes to rest without swinging

protected:
    std::shared_ptr<b2JointDef> Define(b2Body& own, b2Body& other) const override;
    void Adjust(b2Joint& joint) const override;
};
