/*
 * Turns a stream of poses into the moment a burr comes off and the velocity it gets. UpdateState
 * has to see each pose first: it starts or drops a shake and gathers velocities.
 * BreakJointWithVelocity then only reads that state, so it can be asked after each pose.
 */
#include "games/party/minigames/shakeitoff/ShakeDetector.h"

#include "engine/core/Random.h"
#include "foundation/Logger.h"
#include "games/party/core/Players.h"

#include <cmath>

namespace Bomblin::ShakeItOff {

constexpr float probabilityAddTowardsOpponent = 0.8f;
constexpr float maximumEjectionVelocityMagnitude = 10;
constexpr glm::vec2 ejectionVelocityMin(2, 4);
constexpr glm::vec2 ejectionVelocityMax(5, 4.75f);

static float SpeedTowardsOpponent(int playerIndex, glm::vec2 velocity) {
    return -SideOf(playerIndex) * velocity.x;
}

void ShakeDetector::ResetState() {
    shakeStartTime_.reset();
    awaitingShakeStartTime_.reset();
    ejectionVelocitySamples_.Clear();
}

bool ShakeDetector::UpdateState(
    const PlayerPose& playerPose, glm::vec2 jointForce, glm::vec2 currentVelocity) {
    const auto pixelsPerInch = float(playerPose.pose->pixelsPerInch);
    const float threshold = minimumShakeForceThreshold * (isHardNode ? forceThresholdMultiplierForHard : 1);
    // At 4 pixels per inch a force of 100 counts as 50 and just reaches the threshold; a hard node
    // asks for 16. With zero pixels per inch there is no jolt and no division.
    const bool isJolt =
        pixelsPerInch > 0 && glm::length(jointForce) * expectedPixelsPerInch / pixelsPerInch >= threshold;
    if (!IsShaking()) {
        if (isJolt)
            shakeStartTime_ = playerPose.frameTime;
        return isJolt;
    }

    const bool isTowardsOpponent = SpeedTowardsOpponent(playerPose.playerIndex, currentVelocity) > 0;
    if (Rng().Between(0, 1)
        <= (isTowardsOpponent ? probabilityAddTowardsOpponent : 1 - probabilityAddTowardsOpponent))
        ejectionVelocitySamples_.Add(currentVelocity);

    // The wait starts even on a pose with a jolt, and the next jolt ends it. With a jolt every
    // 0.04 seconds from 0 on, waits end at 0.08, 0.16, 0.24 and 0.32; only the last is past the
    // 0.25 seconds, so the burr comes off there.
    if (!awaitingShakeStartTime_)
        awaitingShakeStartTime_ = playerPose.frameTime;
    else if (isJolt)
        awaitingShakeStartTime_.reset();
    else if (playerPose.frameTime - *awaitingShakeStartTime_ >= timeMarginForContinueShake)
        ResetState();
    return false;
}

std::optional<glm::vec2> ShakeDetector::BreakJointWithVelocity(
    int playerIndex, double currentFrameTime) const {
    if (!IsShaking() || awaitingShakeStartTime_
        || currentFrameTime - *shakeStartTime_ < timeRequiredToBreakJoint)
        return std::nullopt;
    if (ejectionVelocitySamples_.Count() == 0 && !alwaysThrowsAtOpponent) { // by chance
        Logger::LogError("No samples available");
        return std::nullopt;
    }

    // Starts at zero, so that only samples towards the opponent can win. For player 1 a best of
    // (-9, 0) gives the speeds (9, 0), clamped to (5, 4), and so the velocity (-5, 4).
    glm::vec2 best(0);
    for (const glm::vec2 sample : ejectionVelocitySamples_)
        if (SpeedTowardsOpponent(playerIndex, sample) > SpeedTowardsOpponent(playerIndex, best))
            best = sample;
    if (glm::length(best) > maximumEjectionVelocityMagnitude)
        best = maximumEjectionVelocityMagnitude * glm::normalize(best);

    const bool wentTowardsOpponent = best != glm::vec2(0);
    const float direction = wentTowardsOpponent || alwaysThrowsAtOpponent ? -SideOf(playerIndex) : 1;
    const glm::vec2 speeds = glm::clamp({std::abs(best.x), best.y}, ejectionVelocityMin, ejectionVelocityMax);
    return glm::vec2(direction * speeds.x, speeds.y);
}

} // namespace Bomblin::ShakeItOff
