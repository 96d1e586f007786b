#include "games/jump/ownphysics/JumpSpringJoint.h"

#include "engine/physics/SpringJoint.h"
#include "engine/scene/SceneObject.h"

namespace BunnyHop {

void JumpSpringJoint::JumpDetected() {
    jumpDetected.Publish();
    Tighten();
}

void JumpSpringJoint::FallDetected() {
    Tighten();
    fallDetected.Publish();
    springNormalFrequency_ = std::exchange(object().Find<SpringJoint>()->frequency, springLandingFrequency);
    CallAfter(springLandingFrequencyRelaxBufferTime, [this] { Tighten(); });
}

void JumpSpringJoint::Tighten() {
    CancelCalls();
    if (springNormalFrequency_)
        object().Find<SpringJoint>()->frequency = *springNormalFrequency_;
    springNormalFrequency_.reset();
}

} // namespace BunnyHop
