/*
 * A fall starts a timed softening as its own task, one after another, and a jump ends the running
 * one early.
 */
#include "games/jump/ownphysics/JumpSpringJoint.h"

#include "engine/async/TaskGroups.h"
#include "engine/async/Waits.h"
#include "engine/scene/SceneObject.h"

namespace BunnyHop {

void JumpSpringJoint::OnStart() {
    springJoint2D_ = object().Find<SpringJoint>();
    springNormalFrequency_ = springJoint2D_->frequency;
}

void JumpSpringJoint::OnFrame() {
    // The soft value is not taken over as the normal one, or the spring would stay soft
    // afterwards.
    if (springJoint2D_->frequency != springLandingFrequency)
        springNormalFrequency_ = springJoint2D_->frequency;
}

void JumpSpringJoint::JumpDetected(const JumpDetectionInfo&) { jumpDetected.Publish(); }
void JumpSpringJoint::FallDetected() { Forget(RelaxAfterTheLastFall()); }

Task<void> JumpSpringJoint::RelaxAfterTheLastFall() {
    // A loop, since several falls may wake after one task, and the first of them starts the next.
    while (relaxSpringTask_ && relaxSpringTask_->IsRunning())
        co_await *relaxSpringTask_;
    fallDetected.Publish();
    relaxSpringTask_ = RelaxSpringFrequency();
}

Task<void> JumpSpringJoint::RelaxSpringFrequency() {
    springJoint2D_->frequency = springLandingFrequency;
    co_await First(Delay(springLandingFrequencyRelaxBufferTime), jumpDetected.Next(), fallDetected.Next());
    springJoint2D_->frequency = springNormalFrequency_;
}

} // namespace BunnyHop
