#include "games/pong/simulation/systems/VidirIrorSlowMotionSystem.h"

#include "games/pong/simulation/systems/VidirIrorBallSystem.h"

namespace VidirIror::VidirIrorSlowMotionSystem {

namespace {

bool ComputeShouldEnableSlowMotion(const Tick& tick) {
    const VidirIrorGameSpec& tuning = tick.tuning();
    const VidirIrorBall& ball = tick.state.ball;
    if (ball.state != VidirIrorBallState::Playing)
        return ball.state == VidirIrorBallState::Out;
    const SphereBody& body = ball.body;
    const int receiver = PlayerOnSideOf(body.velocity.z);
    if (body.velocity.z == 0 || (receiver == 1 && tick.gameMode != VidirIrorGameMode::PlayerVsPlayer))
        return false;

    const Fixed contactZ = SideOfPlayer(receiver) * (tuning.paddleSpec.planeZPosition - body.radius);
    const Fixed seconds = (contactZ - body.position.z) / body.velocity.z;
    if (seconds >= tuning.slowMotionSpec.timeRequirementToTrigger)
        return false;
    const Fixed2 crossing = FoldedOnce(
        body.position.xy() + body.velocity.xy() * seconds, tuning.environmentSpec.environmentSize / 2);
    return !VidirIrorBallSystem::ComputeBallPaddleCollisionInfo(
        tick, crossing, receiver, tuning.slowMotionSpec.paddleSizeScaleRequirementToTrigger);
}

void AnimateSlowMotionIfNeeded(Tick& tick, bool isSlow) {
    const VidirIrorGameSpec::SlowMotionSpec& tuning = tick.tuning().slowMotionSpec;
    const Fixed targetStep = (isSlow ? tuning.slowMotionTimeScale : 1) / ticksPerSecond;
    const Fixed seconds =
        isSlow ? tuning.enableSlowMotionAnimationDuration : tuning.disableSlowMotionAnimationDuration;
    tick.state.deltaTime = AnimatedChangeUtils::Compute(tick.game().slowMotionAnimatedChange, tick.number(),
        (seconds * ticksPerSecond).Truncated(), tick.state.deltaTime, targetStep);
}

} // namespace

void Update(Tick& tick) { AnimateSlowMotionIfNeeded(tick, ComputeShouldEnableSlowMotion(tick)); }

} // namespace VidirIror::VidirIrorSlowMotionSystem
