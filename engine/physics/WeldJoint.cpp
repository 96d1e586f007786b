#include "engine/physics/WeldJoint.h"

#include "engine/physics/Solver.h"

std::shared_ptr<b2JointDef> WeldJoint::Define(b2Body& own, b2Body& other) const {
    auto definition = std::make_shared<b2WeldJointDef>();
    definition->Initialize(&own, &other, own.GetWorldPoint(ToSolver(anchor)));
    return definition;
}
