/*
 * Reduces the state of a match to one number, by which two runs can be compared. Checksum hands
 * the parts to a Hash, whose overloads of Add take structs apart down to whole numbers and mix
 * these into `value_` one by one. The order counts, and a field that is new in the state has to be
 * listed here too, or a difference in it goes unnoticed.
 */
#include "games/pong/simulation/SimulationState.h"

namespace VidirIror {

namespace {

// Goes over the fields and not over the memory, whose padding may hold anything.
class Hash {
public:
    std::uint64_t value() const { return value_; }

    // The comma fold goes from left to right, so the order of mixing is the same with every
    // compiler.
    void AddAll(const auto&... fields) { (Add(fields), ...); }

private:
    template <class Whole>
        requires std::is_integral_v<Whole> || std::is_enum_v<Whole>
    void Add(Whole number) {
        // The product wraps around in unsigned arithmetic, which is well defined. The multiplier
        // is odd, so neither it nor the rotation makes two different values alike.
        value_ = std::rotl((value_ ^ std::uint64_t(number)) * 0x9e3779b97f4a7c15, 29);
    }

    template <class Element, std::size_t count> void Add(const std::array<Element, count>& elements) {
        for (const Element& element : elements)
            Add(element);
    }

    void Add(Fixed number) { Add(number.raw); }
    void Add(const Fixed2& vector) { AddAll(vector.x, vector.y); }
    void Add(const Fixed3& vector) { AddAll(vector.x, vector.y, vector.z); }
    // Whether there is a value goes in as well, or an empty position would count the same as one
    // at 0, 0.
    void Add(const std::optional<Fixed2>& vector) { AddAll(vector.has_value(), vector.value_or(Fixed2())); }
    void Add(const AnimatedChange& change) {
        AddAll(change.beginFrameNumber, change.originalValue, change.targetValue);
    }
    void Add(const VidirIrorGamePlayer& player) { AddAll(player.gamePoints, player.score, player.isBot); }

    void Add(const VidirIrorGame& game) {
        AddAll(game.currentStateBeginFrameNumber, game.nextServingPlayer, game.hasPlayerDisconnected,
            game.hasPlayerTriggeredEndGame, game.state, game.players, game.slowMotionAnimatedChange);
    }

    void Add(const SphereBody& body) {
        AddAll(body.position, body.velocity, body.angularVelocity, body.force, body.radius, body.mass,
            body.inertia);
    }

    void Add(const VidirIrorBall& ball) {
        AddAll(ball.currentStateBeginFrameNumber, ball.isPowerfulHit, ball.state,
            ball.kineticEnergyAtReferenceTime, ball.rotationalEnergyAtReferenceTime, ball.body);
    }

    void Add(const VidirIrorPaddleBotData& bot) {
        AddAll(bot.currentNumberOfTicksToMoveToTargetPosition, bot.nextFrameNumberToComputingTargetPosition,
            bot.targetPosition, bot.targetPositionAnimatedChange.x, bot.targetPositionAnimatedChange.y,
            bot.botInput.normalizedPosition0, bot.botInput.normalizedPosition1,
            bot.botInput.normalizedPosition2);
    }

    void Add(const VidirIrorPaddle& paddle) {
        AddAll(paddle.index, paddle.numberOfFramesWithoutInput, paddle.player, paddle.isBot, paddle.position,
            paddle.positionHistory, paddle.botData);
    }

    // Not 0, because zeros mixed into 0 leave it at 0, and leading zero fields would leave no
    // trace.
    std::uint64_t value_ = 1;
};

} // namespace

std::uint64_t SimulationState::Checksum() const {
    Hash hash;
    // Goes over all slots, also those past `paddleCount`, so unused slots have to be alike in both
    // runs as well.
    hash.AddAll(tickNumber, deltaTime, random.state, vidirIrorGame, ball, ballPositionIndicator.position,
        wall.position, paddleSlots, paddleCount);
    return hash.value();
}

} // namespace VidirIror
