#include "games/pong/simulation/testing/ScriptedHand.h"

#include "games/pong/simulation/systems/VidirIrorPaddleSystem.h"

#include <algorithm>

namespace VidirIror {

ScriptedHand::ScriptedHand(int player, Skill skill, int seed)
    : player_(player), skill_(skill), random_(FixedRandom::FromSeed(seed)) {}

InputBytes ScriptedHand::Play(const Simulation& seen) {
    sights_.push_back(seen.state().ball);
    if (std::ssize(sights_) > skill_.delayTicks)
        sights_.pop_front();
    const Fixed2 way = Aim(sights_.front(), seen.GetGameSpec()) - position_;
    position_ = position_ + Normalized(way) * std::min(Length(way), skill_.speed / ticksPerSecond);

    const auto withinCourt = [](Fixed coordinate) { return std::clamp(coordinate, -0.5_fx, 0.5_fx); };
    const Fixed2 place = VidirIrorPaddleSystem::ComputeNormalizedPosition(
        seen.GetGameSpec(), WithZ(position_, SideOfPlayer(player_)));
    VidirIrorInput input;
    input.Set(0, {withinCourt(place.x), withinCourt(place.y)});
    return input.ToBytes();
}

// A person expects no bounce, and carries the ball's way on for a short while only.
Fixed2 ScriptedHand::Aim(const VidirIrorBall& ball, const VidirIrorGameSpec& tuning) {
    const SphereBody& body = ball.body;
    if (IsBeingServed(ball.state) && PlayerOnSideOf(body.position.z) == player_) {
        const bool isWindingUp = ball.state == VidirIrorBallState::ServingPendingPaddleAway;
        return body.position.xy() + Fixed2 {isWindingUp ? -4 : 1, 0};
    }
    const Fixed seconds =
        (SideOfPlayer(player_) * tuning.paddleSpec.planeZPosition - body.position.z) / body.velocity.z;
    if (ball.state != VidirIrorBallState::Playing || seconds <= 0) {
        const auto bellShaped = [&] { return random_.PlusOrMinus({skill_.aimError, skill_.aimError}); };
        error_ = bellShaped();
        error_ = error_ + bellShaped();
        return {};
    }
    const Fixed2 half = tuning.environmentSpec.environmentSize / 2;
    const Fixed2 ahead = body.position.xy() + body.velocity.xy() * std::min(seconds, 0.6_fx);
    return Fixed2 {std::clamp(ahead.x, -half.x, half.x), std::clamp(ahead.y, -half.y, half.y)} + error_;
}

} // namespace VidirIror
