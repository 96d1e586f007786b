#pragma once

#include "gameframework/kit/standing/ReservoirRandomSample.h"
#include "pose/body/PlayerPose.h"

#include <optional>

namespace Bomblin::ShakeItOff {

// Decides when a burr has been shaken hard enough for long enough, and how it flies off.
class ShakeDetector {
public:
    static constexpr double timeRequiredToBreakJoint = 0.25;
    static constexpr double timeMarginForContinueShake = 0.1;
    static constexpr float minimumShakeForceThreshold = 50;
    static constexpr float forceThresholdMultiplierForHard = 0.32f;
    static constexpr float expectedPixelsPerInch = 2; // somebody farther away moves less in the picture

    bool isHardNode = false;
    bool alwaysThrowsAtOpponent = false;

    void ResetState();
    bool IsShaking() const { return shakeStartTime_.has_value(); }

    // With every pose, the force that holds the burr and its velocity. True if a shake begins.
    bool UpdateState(const PlayerPose& playerPose, glm::vec2 jointForce, glm::vec2 currentVelocity);

    // None while it holds on.
    std::optional<glm::vec2> BreakJointWithVelocity(int playerIndex, double currentFrameTime) const;

private:
    Helper::ReservoirRandomSample<glm::vec2> ejectionVelocitySamples_ {15};
    std::optional<double> shakeStartTime_;         // by the times of the poses
    std::optional<double> awaitingShakeStartTime_; // since when the next jolt is waited for
};

} // namespace Bomblin::ShakeItOff
