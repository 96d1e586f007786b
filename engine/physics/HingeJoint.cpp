#include "engine/physics/HingeJoint.h"

#include "engine/physics/Solver.h"

// The solver turns the second body against the first, which is ours: hence the signs.

std::shared_ptr<b2JointDef> HingeJoint::Define(b2Body&, b2Body&) const {
    auto definition = std::make_shared<b2RevoluteJointDef>();
    definition->localAnchorA = ToSolver(anchor);
    definition->localAnchorB = ToSolver(connectedAnchor);
    return definition;
}

void HingeJoint::Adjust(b2Joint& joint) const {
    auto& hinge = static_cast<b2RevoluteJoint&>(joint);
    hinge.EnableLimit(range.has_value());
    if (range)
        hinge.SetLimits(-glm::radians(range->highest), -glm::radians(range->lowest));
    hinge.EnableMotor(motorTorque > 0);
    hinge.SetMaxMotorTorque(motorTorque);
    hinge.SetMotorSpeed(-glm::radians(motorSpeed));
}
