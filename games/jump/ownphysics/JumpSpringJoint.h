#pragma once

#include "engine/async/Task.h"
#include "engine/physics/SpringJoint.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "games/jump/detection/JumpDetectionConfig.h"

#include <optional>

namespace BunnyHop {

// Softens the spring on its object for a moment when the player comes down: until the time is up, or the next
// jump. A fall that is noticed meanwhile softens it once more after that.
class JumpSpringJoint : public Component {
public:
    // Set by the scene
    float springLandingFrequency = 1;
    float springLandingFrequencyRelaxBufferTime = 0.3f; // seconds

    AsyncMessageBroker<> jumpDetected;
    AsyncMessageBroker<> fallDetected;

    float springNormalFrequency() const { return springNormalFrequency_; }

    // For the events of a VelocityBasedJumpDetector.
    void JumpDetected(const JumpDetectionInfo& info = JumpDetectionInfo::Empty());
    void FallDetected();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Task<void> RelaxAfterTheLastFall();
    Task<void> RelaxSpringFrequency();

    Ref<SpringJoint> springJoint2D_;
    float springNormalFrequency_ = 0; // as it was last set by others
    std::optional<Task<void>> relaxSpringTask_;
};

} // namespace BunnyHop
