#include "engine/physics/SpringJoint.h"

#include "engine/physics/Solver.h"

std::shared_ptr<b2JointDef> SpringJoint::Define(b2Body&, b2Body&) const {
    auto definition = std::make_shared<b2DistanceJointDef>();
    definition->localAnchorA = ToSolver(anchor);
    definition->localAnchorB = ToSolver(connectedAnchor);
    return definition;
}

void SpringJoint::Adjust(b2Joint& joint) const {
    auto& spring = static_cast<b2DistanceJoint&>(joint);
    const bool isRod = frequency <= 0;
    float stiffness = 0, damping = 0;
    if (!isRod)
        b2LinearStiffness(stiffness, damping, frequency, dampingRatio, joint.GetBodyA(), joint.GetBodyB());
    spring.SetStiffness(stiffness);
    spring.SetDamping(damping);
    spring.SetLength(length);
    spring.SetMaxLength(isRod ? length : b2_maxFloat);
    spring.SetMinLength(isRod ? length : 0);
}
