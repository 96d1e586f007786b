#pragma once

#include "engine/scene/Component.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <optional>

namespace BunnyHop {

// Softens the spring on its object for a moment when the player comes down: until the time is up, or the next
// jump.
class JumpSpringJoint : public Component {
public:
    // Set by the scene
    float springLandingFrequency = 1;
    float springLandingFrequencyRelaxBufferTime = 0.3f; // seconds

    AsyncMessageBroker<> jumpDetected;
    AsyncMessageBroker<> fallDetected;

    // For the events of a VelocityBasedJumpDetector.
    void JumpDetected();
    void FallDetected();

private:
    void Tighten();

    std::optional<float> springNormalFrequency_; // while it is soft
};

} // namespace BunnyHop
