/*
 * Takes the ball from serve to lost point as a state machine, which Update runs once per call.
 * Entering a state runs that state at once, so one call can pass through several. In play it adds
 * the force that spin puts on the ball, and looks for a paddle when the ball nears an end; the end
 * of a wall contact comes in from outside through OnWallContactEnded. Contacts work from the
 * energy that was stored on the ball at the one before, so the serve has to store it first.
 * Nothing here moves the ball along its velocity.
 */
#include "games/pong/simulation/systems/VidirIrorBallSystem.h"

#include "games/pong/simulation/systems/VidirIrorGamePlaySystem.h"
#include "games/pong/simulation/systems/VidirIrorPaddleSystem.h"

#include <algorithm>

namespace VidirIror::VidirIrorBallSystem {

namespace {

using State = VidirIrorBallState;

enum class Contact { Wall, Paddle };

constexpr Fixed2 serveArea = {3, 1.5_fx}; // to either side of the middle
// Factors on initialSpeed, not speeds in themselves.
constexpr Fixed slowestServe = Fixed::FromRaw(62261), fastestServe = Fixed::FromRaw(68811);

// Two powerful hits in a row raise this event once, since the second changes nothing.
void SetBallIsPowerfulHit(Tick& tick, bool isPowerfulHit) {
    if (tick.state.ball.isPowerfulHit == isPowerfulHit)
        return;
    tick.state.ball.isPowerfulHit = isPowerfulHit;
    tick.Raise(EventVidirIrorBallIsPowerfulHitChanged {isPowerfulHit});
}

// Puts the ball at rest on the side of nextServingPlayer, which must be settled before this runs.
// The radius and the stored energies stay as they were.
void ResetBall(Tick& tick) {
    SetBallIsPowerfulHit(tick, false);
    const VidirIrorGameSpec::BallSpec& tuning = tick.tuning().ballSpec;
    SphereBody& body = tick.state.ball.body;
    const Fixed z = tuning.initialZPosition * SideOfPlayer(tick.game().nextServingPlayer);
    body.position = WithZ(tick.state.random.PlusOrMinus(serveArea), z);
    body.force = body.velocity = body.angularVelocity = {};
    body.inertia = tuning.momentOfInertia;
}

// Stores what the next contact starts from. Speed and spin must be final by then, apart from a
// boost that is meant to be lost.
void ComputeAndSetBallEnergy(VidirIrorBall& ball) {
    ball.kineticEnergyAtReferenceTime = ball.body.KineticEnergy();
    ball.rotationalEnergyAtReferenceTime = ball.body.RotationalEnergy();
}

// A contact decides where the ball goes and how it spins, but not how much energy it has: that stays the same
// at a wall, and grows by a fixed share at a paddle.
void FixBallEnergyAfterCollision(
    VidirIrorBall& ball, const VidirIrorGameSpec::BallSpec& tuning, Contact contact) {
    SphereBody& body = ball.body;
    // Taken from the stored values and not from the body, because the bounce has already altered
    // the body's speed and spin.
    Fixed energy = ball.kineticEnergyAtReferenceTime + ball.rotationalEnergyAtReferenceTime;
    if (contact == Contact::Paddle) {
        // The cap is measured from the serve. With a mass of 1 and an initialSpeed of 4 the serve
        // has 8, so a maxEnergyTotalIncrement of 0.5 stops the growth at 12.
        const Fixed serveEnergy = body.mass / 2 * tuning.initialSpeed * tuning.initialSpeed;
        energy = std::min(energy * (1 + tuning.energyIncrementPerPaddleCollision),
            serveEnergy * (1 + tuning.maxEnergyTotalIncrement));
    }

    const Fixed kinetic = body.KineticEnergy();
    const Fixed rotational = body.RotationalEnergy();
    // Shares out the energy in the proportion that the bounce left between flight and spin.
    Fixed wantedKinetic = energy * kinetic / (kinetic + rotational);
    // Spin may hold no more than this ratio of the kinetic part. With an energy of 10 split as 4
    // and 6 and a ratio of 0.25, the split becomes 10 / 1.25 = 8 and 2.
    if (energy - wantedKinetic > wantedKinetic * tuning.maxRotationalEnergyToKineticEnergyRatio)
        wantedKinetic = energy / (1 + tuning.maxRotationalEnergyToKineticEnergyRatio);

    // Energy goes with the square of the speed, hence the root: to get from 2 to 8 the velocity
    // doubles. The ball must be moving here.
    body.velocity = body.velocity * Sqrt(wantedKinetic / kinetic);
    // Without spin there is nothing to scale and the division would be by zero; the whole energy
    // is then in the flight.
    if (rotational > 0)
        body.angularVelocity = body.angularVelocity * Sqrt((energy - wantedKinetic) / rotational);
    ComputeAndSetBallEnergy(ball);
}

// A ball that flew mostly sideways would take for ever.
void FixBallAngle(Tick& tick) {
    // Turns the velocity towards the z axis and keeps its length, so energy that is already stored
    // stays right.
    Fixed3& velocity = tick.state.ball.body.velocity;
    const Fixed speed = Length(velocity);
    if (speed == 0) {
        tick.Log("Unexpected ball speed became 0");
        return;
    }
    const Fixed maxRatio = tick.tuning().ballSpec.maxXyToZSpeedRatio;
    const Fixed forward = Abs(velocity.z);
    const Fixed sideways = Length(velocity.xy());
    // With a velocity of (3, 0, 1) and a maxRatio of 1, the sideways part shrinks to 1, and (1, 0,
    // 1) is then stretched back to the old speed. The sign of z is kept, so the ball still flies
    // to the same end.
    if (sideways / forward > maxRatio)
        velocity = Normalized(WithZ(velocity.xy() * (maxRatio * forward / sideways), velocity.z)) * speed;
}

// The force is at right angles to the flight, so it bends the path. SphereBody::Advance clears the
// force after using it, so this has to be added again for each step.
void AddBallMagnusEffect(SphereBody& body, Fixed magnusEffectCoefficient) {
    body.force = body.force + Cross(body.angularVelocity, body.velocity) * magnusEffectCoefficient;
}

std::optional<BallPaddleCollisionInfo> PaddleAtBall(const Tick& tick, Fixed paddleSizeScale) {
    const Fixed3& position = tick.state.ball.body.position;
    return ComputeBallPaddleCollisionInfo(tick, position.xy(), PlayerOnSideOf(position.z), paddleSizeScale);
}

// The serve waits for this first, so a ball that was placed on top of a paddle is not struck until
// the paddle has left it. A larger scale makes the paddle go farther away.
bool IsPaddleAwayFromBallWhenServing(const Tick& tick) {
    const VidirIrorGameSpec::PaddleSpec& tuning = tick.tuning().paddleSpec;
    const bool isBot = tick.game().players[PlayerOnSideOf(tick.state.ball.body.position.z)].isBot;
    return !PaddleAtBall(tick,
        isBot ? tuning.paddleSizeScaleForBotWhenPendingAwayBall : tuning.paddleSizeScaleWhenPendingAwayBall);
}

// Needs a paddle that covers the ball and moves fast enough; squares are compared to spare a root.
// The swing gives the direction of the serve but not its speed.
bool ServeBallWhenPaddleHitBall(Tick& tick) {
    const VidirIrorGameSpec::PaddleSpec& tuning = tick.tuning().paddleSpec;
    const std::optional<BallPaddleCollisionInfo> hit =
        PaddleAtBall(tick, tuning.paddleSizeScaleWhenPendingHitBall);
    const Fixed leastSpeed = tuning.paddleSpeedWhenPendingHitBall;
    if (!hit || SquaredLength(hit->paddleVelocity) < leastSpeed * leastSpeed)
        return false;

    VidirIrorBall& ball = tick.state.ball;
    // Points away from the server's own end. The larger the coefficient is against the paddle's
    // velocity, the straighter the serve.
    const Fixed forward = -SideOfPlayer(tick.game().nextServingPlayer) * tuning.serveBallForwardCoefficient;
    const Fixed3 velocity =
        Normalized(WithZ(hit->paddleVelocity, forward)) * tick.tuning().ballSpec.initialSpeed;
    ball.body.velocity = velocity * tick.state.random.Between(slowestServe, fastestServe);
    FixBallAngle(tick);
    ComputeAndSetBallEnergy(ball);
    tick.Raise(EventVidirIrorBallHitPaddle {
        hit->paddleEntity, ball.body.position, hit->paddleVelocity, ball.isPowerfulHit});
    return true;
}

// The paddle bulges, so the ball goes outwards from where it hits.
void ReflectOffPaddle(Tick& tick, const BallPaddleCollisionInfo& hit) {
    const VidirIrorGameSpec::PaddleSpec& tuning = tick.tuning().paddleSpec;
    SphereBody& body = tick.state.ball.body;
    const Fixed side = Sign(body.position.z);
    // Pulls a ball that has gone too deep back until its surface touches the paddle's plane.
    body.position.z = side * std::min(Abs(body.position.z), tuning.planeZPosition - body.radius);
    const Fixed2 offset =
        hit.displacementFromPaddleCenterToBall + tick.state.random.PlusOrMinus(tuning.randomCurvature);
    // Faces the middle of the court and leans outwards with the offset. With a curvature.x of 0.1,
    // an offset of 0.5 and side 1, a ball coming in at (0, 0, 10) leaves at about (1, 0, -10).
    const Fixed3 normal = {tuning.curvature.x * offset.x, tuning.curvature.y * offset.y, -side};
    body.velocity = Reflected(body.velocity, Normalized(normal));
}

// Friction takes away part of the slip between the ball's surface and the paddle, as speed and as spin.
void ExchangeSpin(SphereBody& body, Fixed2 paddleVelocity, const VidirIrorGameSpec::PaddleSpec& tuning) {
    // The bulge is left out here: friction acts in the flat plane of the paddle.
    const Fixed3 normal = {0, 0, -Sign(body.position.z)};
    const Fixed2 surfaceVelocity = (Cross(normal, body.angularVelocity) * body.radius).xy();
    const Fixed2 slip = body.velocity.xy() - paddleVelocity + surfaceVelocity;
    // Chosen so that the target ratio of the slip is left once speed and spin have both changed.
    // With a slip of 4, a target of 0.5 and an angular ratio of 1, the change is -1; the surface
    // velocity also loses 1, and a slip of 2 remains.
    const Fixed2 change = slip * (tuning.targetBallTangentialVelocityRatioAfterPaddleCollision - 1)
        / (1 + tuning.angularToVelocityChangeRatio);
    body.velocity = body.velocity + WithZ(change, 0);
    const Fixed3 newSurfaceVelocity =
        WithZ(surfaceVelocity + change * tuning.angularToVelocityChangeRatio, 0);
    // The cross product turns surface velocity back into spin, but yields nothing along z, so the
    // old z spin is added again.
    body.angularVelocity =
        Cross(newSurfaceVelocity, normal) / body.radius + Fixed3 {0, 0, body.angularVelocity.z};
}

// A fast swing is enough, and so is meeting the ball near the paddle's middle, even with a paddle
// that stands still.
bool ComputeIsPowerfulHit(const BallPaddleCollisionInfo& hit, const VidirIrorGameSpec::PaddleSpec& tuning) {
    return SquaredLength(hit.paddleVelocity)
        > tuning.powerfulHitSpeedThreshold * tuning.powerfulHitSpeedThreshold
        || SquaredLength(hit.displacementFromPaddleCenterToBall)
        < tuning.highAccuracyRadius * tuning.highAccuracyRadius;
}

// The boost comes after the energy was stored, so it lasts until the next contact only.
void HandleBallCollisionWithPaddle(Tick& tick, const BallPaddleCollisionInfo& hit) {
    const VidirIrorGameSpec& tuning = tick.tuning();
    VidirIrorBall& ball = tick.state.ball;
    ReflectOffPaddle(tick, hit);
    ExchangeSpin(ball.body, hit.paddleVelocity, tuning.paddleSpec);
    // Comes after the reflection and the friction, as it rescales whatever speed and spin they
    // left.
    FixBallEnergyAfterCollision(ball, tuning.ballSpec, Contact::Paddle);
    FixBallAngle(tick);
    SetBallIsPowerfulHit(tick, ComputeIsPowerfulHit(hit, tuning.paddleSpec));
    if (ball.isPowerfulHit) {
        ball.body.velocity = ball.body.velocity * (1 + tuning.ballSpec.powerfulHitVelocityBoost);
        ball.body.angularVelocity =
            ball.body.angularVelocity * (1 + tuning.ballSpec.powerfulHitAngularVelocityBoost);
    }
}

// Declared early because SetState and UpdateState call one another.
void SetState(Tick& tick, State newState);

void HandleBallWhenNearPaddlePlane(Tick& tick) {
    const VidirIrorGameSpec& tuning = tick.tuning();
    const VidirIrorBall& ball = tick.state.ball;
    // Chosen by where the ball is flying, not by where it is, so a ball on its way back is not
    // tested against the paddle that it leaves.
    const int receiver = PlayerOnSideOf(ball.body.velocity.z);
    if (ball.body.velocity.z == 0 || (receiver == 1 && tick.gameMode == VidirIrorGameMode::Practice))
        return;
    // From the ball's leading surface to the paddle's plane. With the plane at 5 and a radius of
    // 0.2, a ball at 4.5 has a gap of 0.3, and one at 5 has -0.2.
    const Fixed gap =
        tuning.paddleSpec.planeZPosition - SideOfPlayer(receiver) * ball.body.position.z - ball.body.radius;
    if (gap > tuning.paddleSpec.virtualThickness)
        return;

    // Between virtualThickness and zero a miss decides nothing, and a paddle may still arrive in a
    // later tick. The point is lost once the gap is negative.
    if (const std::optional<BallPaddleCollisionInfo> hit = PaddleAtBall(tick, 1)) {
        HandleBallCollisionWithPaddle(tick, *hit);
        // ball refers to the live state, so isPowerfulHit is already that of this hit, here and
        // for the score.
        tick.Raise(EventVidirIrorBallHitPaddle {
            hit->paddleEntity, hit->position, hit->paddleVelocity, ball.isPowerfulHit});
        VidirIrorGamePlaySystem::AddScore(tick, receiver,
            ball.isPowerfulHit ? tuning.gamePlaySpec.scorePerBallHitPaddleWithHighAccuracy
                               : tuning.gamePlaySpec.scorePerBallHitPaddleWithLowAccuracy);
    } else if (gap < 0) {
        SetState(tick, State::Out);
        VidirIrorGamePlaySystem::AddGamePoint(tick, 1 - receiver);
    }
}

void UpdateState(Tick& tick) {
    const VidirIrorGameSpec& tuning = tick.tuning();
    VidirIrorBall& ball = tick.state.ball;
    // Zero means that no start has been noted yet.
    if (ball.currentStateBeginFrameNumber == 0)
        ball.currentStateBeginFrameNumber = tick.number();
    const Fixed ticksInState = tick.number() - ball.currentStateBeginFrameNumber;
    const bool isMatchOn = tick.game().state == VidirIrorGameState::Playing;

    switch (ball.state) {
    case State::Initializing:
        ResetBall(tick);
        SetState(tick, State::PendingStart);
        break;
    case State::PendingStart:
        if (isMatchOn)
            SetState(tick, State::PendingServe);
        break;
    case State::PendingServe:
        // With a ballPendingDuration of 1 the wait ends 61 ticks after the state began, as exactly
        // 60 is not yet enough.
        if (tick.gameMode == VidirIrorGameMode::Practice
            || ticksInState > tuning.gamePlaySpec.ballPendingDuration * ticksPerSecond)
            SetState(tick, State::ServingPendingPaddleAway);
        break;
    case State::ServingPendingPaddleAway:
        if (IsPaddleAwayFromBallWhenServing(tick))
            SetState(tick, State::ServingPendingPaddleHit);
        break;
    case State::ServingPendingPaddleHit:
        if (ServeBallWhenPaddleHitBall(tick))
            SetState(tick, State::Playing);
        break;
    case State::Playing:
        AddBallMagnusEffect(ball.body, tuning.ballSpec.magnusEffectCoefficient);
        HandleBallWhenNearPaddlePlane(tick);
        break;
    case State::Out:
        AddBallMagnusEffect(ball.body, tuning.ballSpec.magnusEffectCoefficient);
        // Once the match is over the ball stays out. The reset comes before SetState, whose event
        // tells on which side the ball lies.
        if (isMatchOn && ticksInState > tuning.gamePlaySpec.ballOutDuration * ticksPerSecond) {
            ResetBall(tick);
            SetState(tick, State::PendingServe);
        }
        break;
    }
}

void SetState(Tick& tick, State newState) {
    VidirIrorBall& ball = tick.state.ball;
    ball.state = newState;
    ball.currentStateBeginFrameNumber = tick.number();
    tick.Raise(
        EventVidirIrorBallStateChanged {newState, PlayerOnSideOf(ball.body.position.z), ball.isPowerfulHit});
    tick.Raise(EventVidirIrorBallVisibilityChanged {IsBallShown(newState)});
    // The start tick is set before this call, so waits count from zero. In Practice, with the
    // match on, a new ball gets from Initializing to ServingPendingPaddleAway within one tick,
    // raising the events of the states between.
    UpdateState(tick);
}

} // namespace

void UpdateBallRadius(Tick& tick) { tick.state.ball.body.radius = tick.tuning().ballSpec.radius; }

void Update(Tick& tick) {
    UpdateState(tick);
    // Follows the state update, so a ball that was just reset takes the indicator along in the
    // same tick.
    tick.state.ballPositionIndicator.position.z = tick.state.ball.body.position.z;
}

// Scales the ball back to its stored energy, which also ends the boost of a powerful hit. Outside
// Playing the ball is left as the wall threw it.
void OnWallContactEnded(Tick& tick) {
    if (tick.state.ball.state != State::Playing)
        return;
    FixBallEnergyAfterCollision(tick.state.ball, tick.tuning().ballSpec, Contact::Wall);
    FixBallAngle(tick);
}

std::optional<BallPaddleCollisionInfo> ComputeBallPaddleCollisionInfo(
    const Tick& tick, Fixed2 point, int playerId, Fixed paddleSizeScale) {
    const VidirIrorGameSpec::PaddleSpec& tuning = tick.tuning().paddleSpec;
    // With a width of 1, a padding of 0.1 and a scale of 2, the reach is (0.5 + 0.1) * 2 = 1.2 to
    // either side. The padding is scaled too.
    const Fixed2 reach =
        (tuning.paddleSize / 2 + Fixed2 {tuning.virtualPadding, tuning.virtualPadding}) * paddleSizeScale;
    for (std::size_t entity = 0; entity < tick.state.paddleCount; ++entity) {
        const VidirIrorPaddle& paddle = tick.state.paddleSlots[entity];
        if (paddle.player != playerId || IsAtInvalidPosition(paddle.position.xy()))
            continue;
        const Fixed2 displacement = point - paddle.position.xy();
        if (Abs(displacement.x) <= reach.x && Abs(displacement.y) <= reach.y) {
            return BallPaddleCollisionInfo {WithZ(point, SideOfPlayer(playerId) * tuning.planeZPosition),
                displacement, entity, VidirIrorPaddleSystem::EstimatePaddleVelocity(tick, paddle)};
        }
    }
    return std::nullopt;
}

} // namespace VidirIror::VidirIrorBallSystem
