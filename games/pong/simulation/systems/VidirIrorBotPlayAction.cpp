/*
 * Plays one paddle for one tick, by writing an input that glides from where the paddle is to a
 * target. When the time has come it then picks the next target, from a guess at the ball's place
 * and velocity that is blurred on purpose. Guesses are made in court units and normalized at the
 * end. Draws come from the random numbers in the game's state, so adding, dropping or reordering
 * one changes all that are drawn later.
 */
#include "games/pong/simulation/systems/VidirIrorBotPlayAction.h"

#include "games/pong/simulation/systems/VidirIrorPaddleSystem.h"

#include <algorithm>

namespace VidirIror {

namespace {

// Stands for the time to impact when the ball is not coming. It has to lie above the configured
// bounds, so that the lowest precision is drawn.
constexpr Fixed noImpact = 32768;
// Keeps the seen distance above zero, even when the ball is level with the paddle.
constexpr Fixed leastSeenDistance = Fixed::FromRaw(6553);
constexpr Fixed radiansPerDegree = Fixed::FromRaw(1143);
constexpr int mostFolds = 3;

} // namespace

// place_ is a copy, so Aim can swap it for a made-up place without moving the paddle; the other
// members refer to live state.
VidirIrorBotPlayAction::VidirIrorBotPlayAction(Tick& tick, VidirIrorPaddle& paddle)
    : tickNumber_(tick.number()),
      tuning_(tick.tuning()),
      config_(tick.rules.botConfig),
      game_(tick.game()),
      ball_(tick.state.ball),
      random_(tick.state.random),
      paddle_(paddle),
      place_(paddle.position.xy()) {}

void VidirIrorBotPlayAction::Update() {
    // Goes first, so it still uses the target of an earlier tick; one that is picked below takes
    // effect in the next.
    UpdateBotInputFromCurrentAndTargetPosition();
    VidirIrorPaddleBotData& bot = paddle_.botData;
    if (tickNumber_ < bot.nextFrameNumberToComputingTargetPosition)
        return;
    bot.targetPosition = ComputeTargetPosition();
    // If 12 is drawn in tick 100, the target stands until tick 112.
    bot.nextFrameNumberToComputingTargetPosition = tickNumber_
        + random_.Between(config_.numberOfTicksToComputeNewTargetPositionLowerBound,
            config_.numberOfTicksToComputeNewTargetPositionUpperBound);
}

Fixed2 VidirIrorBotPlayAction::ComputeTargetPosition() { return ComputeNormalizedPosition(Aim()); }

void VidirIrorBotPlayAction::UpdateBotInputFromCurrentAndTargetPosition() {
    VidirIrorPaddleBotData& bot = paddle_.botData;
    const Fixed2 current =
        IsAtInvalidPosition(paddle_.position.xy()) ? GenerateRandomPaddlePosition() : paddle_.position.xy();
    FPVector2AnimatedChange& glide = bot.targetPositionAnimatedChange;
    int& glideTicks = bot.currentNumberOfTicksToMoveToTargetPosition;
    // A new length is drawn for the first glide and when the target has changed. Otherwise it
    // stays, so that a glide under way keeps its pace.
    if (glideTicks == 0 || Fixed2 {glide.x.targetValue, glide.y.targetValue} != bot.targetPosition)
        glideTicks = random_.Between(config_.numberOfTicksToMoveToTargetPositionLowerBound,
            config_.numberOfTicksToMoveToTargetPositionUpperBound);
    bot.botInput.Set(paddle_.index,
        AnimatedChangeUtils::Compute(
            glide, tickNumber_, glideTicks, ComputeNormalizedPosition(current), bot.targetPosition));
}

// A paddle that is off the court comes in anywhere.
Fixed2 VidirIrorBotPlayAction::Aim() {
    if (IsAtInvalidPosition(place_)) {
        place_ = GenerateRandomPaddlePosition();
        if (!IsBallShown(ball_.state))
            return place_;
    }
    // The two serving cases matter to the server alone. The other side aims as in play, and with a
    // ball at rest that means following it.
    const bool isOnOwnSide = Sign(ball_.body.position.z) == Sign(paddle_.position.z);
    if (isOnOwnSide && ball_.state == VidirIrorBallState::ServingPendingPaddleHit)
        return AimThroughBall();
    if (isOnOwnSide && ball_.state == VidirIrorBallState::ServingPendingPaddleAway)
        return AimClearOfBall();
    return AimAtImpact();
}

// Of the two among ten places that are farthest from the ball, the nearer one.
Fixed2 VidirIrorBotPlayAction::AimClearOfBall() {
    std::array<Fixed2, 10> places;
    for (Fixed2& place : places)
        place = GenerateRandomPaddlePosition();
    const Fixed2 ball = ball_.body.position.xy();
    // A stable sort keeps places at equal distances in the order drawn, so the choice does not
    // hang on how the library sorts.
    std::ranges::stable_sort(
        places, std::greater(), [&](Fixed2 place) { return SquaredLength(place - ball); });
    return std::ranges::min(
        places[0], places[1], {}, [&](Fixed2 place) { return SquaredLength(place - place_); });
}

Fixed2 VidirIrorBotPlayAction::AimThroughBall() {
    const Fixed2 toBall = EstimateBallPosition().xy() - place_;
    // At 1 the target is the ball itself, at 2 it is as far again behind it. Aiming beyond keeps
    // the paddle moving as it meets the ball, and a serve needs that speed.
    return place_ + toBall * random_.Between(Fixed(1), Fixed(2));
}

Fixed2 VidirIrorBotPlayAction::AimAtImpact() {
    const Fixed3 position = EstimateBallPosition();
    const Fixed3 velocity = EstimateBallVelocity();
    // With the paddle at z 5, the ball at -1 and a velocity of 3, the ball arrives in 2 seconds. A
    // ball flying away gives a negative time.
    const Fixed seconds = (paddle_.position.z - position.z) / velocity.z;
    const bool isComing = velocity.z != 0 && seconds >= 0;
    const Fixed2 impact = isComing
        ? AdjustBallPositionForWallReflections(position.xy() + velocity.xy() * seconds)
        : position.xy();

    const Weights weights = DrawWeights(isComing ? seconds : noImpact);
    const Fixed2 sum = position.xy() * weights.ball + impact * weights.impact + place_ * weights.paddle;
    const Fixed2 error = isComing && config_.takesRisksWhenBehind
        ? DrawRiskyTargetPositionError(impact, velocity)
        : GenerateTargetPositionError();
    // A weighted mean: with the ball at 2, the impact at 6, the paddle at 0 and weights of 1, 0.5
    // and 0.5, it is 5 / 2 = 2.5. DrawWeights sets one weight to 1, so with coefficients that are
    // not negative the sum cannot be zero.
    return sum / (weights.ball + weights.impact + weights.paddle) + error;
}

// From the best of the places that it considers, the ball goes back nearest to a side wall, if it is met at
// all.
Fixed2 VidirIrorBotPlayAction::DrawRiskyTargetPositionError(Fixed2 impact, Fixed3 velocity) {
    // One error is drawn in any case, and one more for each point behind, so at three points
    // behind the best of four counts. When level or ahead it is the usual error.
    Fixed2 best = GenerateTargetPositionError();
    for (int point = PointsBehind(); point > 0; --point) {
        const Fixed2 other = GenerateTargetPositionError();
        if (DistanceOfReturnFromMiddle(impact, velocity, other)
            > DistanceOfReturnFromMiddle(impact, velocity, best))
            best = other;
    }
    return best;
}

// The paddle bulges, so the ball goes away from its middle.
Fixed VidirIrorBotPlayAction::DistanceOfReturnFromMiddle(
    Fixed2 impact, Fixed3 velocity, Fixed2 paddleOffset) const {
    const Fixed steepest = tuning_.ballSpec.maxXyToZSpeedRatio;
    // Sideways way per unit of z. The offset runs from the impact to the paddle, hence the minus:
    // with a curvature.x of 0.1, an offset of -0.5 turns a straight ball to a slope of 0.1. With
    // the planes at 5 that makes 1 across the court.
    const Fixed slope = velocity.x / Abs(velocity.z) - 2 * tuning_.paddleSpec.curvature.x * paddleOffset.x;
    const Fixed way = 2 * tuning_.paddleSpec.planeZPosition * std::clamp(slope, -steepest, steepest);
    return Abs(AdjustBallPositionForWallReflections({impact.x + way, 0}).x);
}

int VidirIrorBotPlayAction::PointsBehind() const {
    const int own = paddle_.player;
    return std::max(0, game_.players[1 - own].gamePoints - game_.players[own].gamePoints);
}

// Bounds are drawn anew for each test, so the same time can give different levels. Later tests are
// skipped once one succeeds, and their draws with them.
int VidirIrorBotPlayAction::DrawPrecisionLevel(Fixed timeToImpact) {
    const auto isSooner = [&](Fixed lowerBound, Fixed upperBound) {
        return timeToImpact < random_.Between(lowerBound, upperBound);
    };
    if (isSooner(config_.timeToImpactForPrecisionLevel1LowerBound,
            config_.timeToImpactForPrecisionLevel1UpperBound))
        return 1;
    if (isSooner(config_.timeToImpactForPrecisionLevel2LowerBound,
            config_.timeToImpactForPrecisionLevel2UpperBound))
        return 2;
    return isSooner(config_.timeToImpactForPrecisionLevel3LowerBound,
               config_.timeToImpactForPrecisionLevel3UpperBound)
        ? 3
        : 4;
}

// Far off it mostly stays, then it follows the ball, and only near does it see where the ball will be.
VidirIrorBotPlayAction::Weights VidirIrorBotPlayAction::DrawWeights(Fixed timeToImpact) {
    const int level = DrawPrecisionLevel(timeToImpact);
    // Both are drawn before the switch, so first precedes second at each level, even where second
    // is used first.
    const Fixed first = random_.Fraction();
    const Fixed second = random_.Fraction();
    switch (level) {
    case 1:
        return {.ball = first * config_.coefficient1ForPrecisionLevel1,
            .impact = 1,
            .paddle = second * config_.coefficient2ForPrecisionLevel1};
    case 2:
        return {.ball = first * config_.coefficient1ForPrecisionLevel2,
            .impact = 1,
            .paddle = second * config_.coefficient2ForPrecisionLevel2};
    case 3:
        return {.ball = 1,
            .impact = first * config_.coefficient1ForPrecisionLevel3,
            .paddle = second * config_.coefficient2ForPrecisionLevel3};
    default:
        return {.ball = second * config_.coefficient2ForPrecisionLevel4,
            .impact = first * config_.coefficient1ForPrecisionLevel4,
            .paddle = 1};
    }
}

// As an eye errs: in the distance, and in the direction.
Fixed3 VidirIrorBotPlayAction::EstimateBallPosition() {
    const Fixed3& position = ball_.body.position;
    const Fixed ownZ = paddle_.position.z;
    const Fixed distance = std::max(
        Abs(position.z - ownZ) * RandomVariance(config_.estimateBallPositionZVariance), leastSeenDistance);
    const auto seen = [&](Fixed coordinate) {
        // The error is an angle, so it costs more from afar: 0.01 radians shift a ball straight
        // ahead by about 0.1 at a distance of 10, but by 0.01 at 1.
        const Fixed error = random_.PlusOrMinus(config_.estimateBallPositionXVariance * radiansPerDegree);
        // Close to the paddle the ball is seen at nearly a right angle, and beyond that the tangent turns
        // over.
        constexpr Fixed widestAngle = 1.56_fx;
        return distance * Tan(std::clamp(Atan2(coordinate, distance) + error, -widestAngle, widestAngle));
    };
    // Braces evaluate from left to right, so x draws before y. The ball is put on the court's side
    // of the paddle, even if it has already passed it.
    return {seen(position.x), seen(position.y), ownZ - distance * Sign(ownZ)};
}

Fixed3 VidirIrorBotPlayAction::EstimateBallVelocity() {
    const Fixed3& velocity = ball_.body.velocity;
    return {velocity.x * RandomVariance(config_.estimateBallVelocityXVariance),
        velocity.y * RandomVariance(config_.estimateBallVelocityYVariance),
        velocity.z * RandomVariance(config_.estimateBallVelocityZVariance)};
}

Fixed2 VidirIrorBotPlayAction::AdjustBallPositionForWallReflections(Fixed2 point) const {
    const Fixed radius = tuning_.ballSpec.radius;
    // The walls as the ball's centre meets them, one radius further in.
    const Fixed2 half = tuning_.environmentSpec.environmentSize / 2 - Fixed2 {radius, radius};
    // With a half of 3, a point at 10 folds to -4 and then to -2. What is still outside after the
    // last fold is clamped to the wall.
    for (int fold = 0; fold < mostFolds; ++fold)
        point = FoldedOnce(point, half);
    return {std::clamp(point.x, -half.x, half.x), std::clamp(point.y, -half.y, half.y)};
}

Fixed2 VidirIrorBotPlayAction::GenerateRandomPaddlePosition() {
    // Half of what the paddle leaves free, so that the whole paddle fits on the court.
    return random_.PlusOrMinus((tuning_.environmentSpec.environmentSize - tuning_.paddleSpec.paddleSize) / 2);
}

Fixed2 VidirIrorBotPlayAction::GenerateTargetPositionError() {
    return random_.PlusOrMinus({config_.targetPositionErrorX, config_.targetPositionErrorY});
}

// A factor around 1: an amount of 0.1 gives 0.9 to 1.1.
Fixed VidirIrorBotPlayAction::RandomVariance(Fixed amount) { return 1 + random_.PlusOrMinus(amount); }

Fixed2 VidirIrorBotPlayAction::ComputeNormalizedPosition(Fixed2 position) const {
    return VidirIrorPaddleSystem::ComputeNormalizedPosition(tuning_, WithZ(position, paddle_.position.z));
}

} // namespace VidirIror
