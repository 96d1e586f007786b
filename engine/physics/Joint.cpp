/*
 * Makes the solver's joint only once the bodies it needs are there: Update tries again each time
 * until then. The derived class defines the joint once and adjusts it at every Update. Release
 * drops it, and a later Update may make a new one.
 */
#include "engine/physics/Joint.h"

#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Solver.h"
#include "engine/scene/SceneObject.h"

void Joint::OnEnabled() { Physics::Current().joints_.push_back(this); }

void Joint::OnDisabled() {
    Release();
    std::erase(Physics::Current().joints_, this);
}

glm::vec2 Joint::reactionForce() const {
    return joint_ ? FromSolver(joint_->GetReactionForce(1 / Time::physicsStepSeconds)) : glm::vec2(0);
}

void Joint::Update() {
    // heldBody_ is what the present joint was made with; another connectedBody needs a new joint.
    if (joint_ && heldBody_ != connectedBody)
        Release();
    // A body that loses the one that held it is free, and not held by the world.
    const bool hasLostBody = isHeldByBody_ && !heldBody_ && !connectedBody;
    if (hasLostBody)
        return;
    if (!joint_) {
        ownBody_ = object().FindInParents<RigidBody>();
        heldBody_ = connectedBody;
        const bool areBodiesThere = ownBody_ && ownBody_->body_ && (!heldBody_ || heldBody_->body_);
        if (!areBodiesThere)
            return;
        Physics& physics = Physics::Current();
        b2Body& own = *ownBody_->body_;
        // The ground body lies unturned at the origin, so connectedAnchor is then a point of the
        // world.
        b2Body& other = heldBody_ ? *heldBody_->body_ : *physics.ground_;
        const std::shared_ptr<b2JointDef> definition = Define(own, other);
        definition->bodyA = &own;
        definition->bodyB = &other;
        definition->collideConnected = doBodiesTouch;
        joint_ = physics.world_->CreateJoint(definition.get());
        // Kept apart from heldBody_, because an emptied reference looks just like a joint to the
        // world.
        isHeldByBody_ = bool(heldBody_);
    }
    Adjust(*joint_);
}

bool Joint::IsHolding(const RigidBody& body) const {
    return joint_ && (&*ownBody_ == &body || (heldBody_ && &*heldBody_ == &body));
}

// Has to come before either body is destroyed: the solver frees a body's joints with it, and
// joint_ would dangle.
void Joint::Release() {
    if (joint_)
        Physics::Current().world_->DestroyJoint(std::exchange(joint_, nullptr));
}
