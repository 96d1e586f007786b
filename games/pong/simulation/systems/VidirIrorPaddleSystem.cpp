#include "games/pong/simulation/systems/VidirIrorPaddleSystem.h"

#include <algorithm>

namespace VidirIror::VidirIrorPaddleSystem {

namespace {

constexpr int framesUntilPaddleLeaves = 30;

VidirIrorInput InputOf(const Tick& tick, const VidirIrorPaddle& paddle) {
    return paddle.isBot ? paddle.botData.botInput
                        : VidirIrorInput::FromBytes(tick.players[paddle.player].input);
}

void UpdatePaddlePositionFromInput(const Tick& tick, VidirIrorPaddle& paddle) {
    if (const std::optional<Fixed2> position = InputOf(tick, paddle).Get(paddle.index)) {
        paddle.numberOfFramesWithoutInput = 0;
        paddle.position = ComputePaddlePosition(*position, tick.tuning(), paddle.player);
    } else if (paddle.numberOfFramesWithoutInput >= framesUntilPaddleLeaves) {
        MoveToInvalidPosition(paddle.position);
    } else {
        ++paddle.numberOfFramesWithoutInput;
    }
}

void UpdatePaddlePositionHistory(VidirIrorPaddle& paddle) {
    std::shift_right(paddle.positionHistory.begin(), paddle.positionHistory.end(), 1);
    paddle.positionHistory[0] = paddle.position.xy();
}

void CreatePaddle(Tick& tick, int player, int index) {
    VidirIrorPaddle& paddle = tick.state.paddleSlots[tick.state.paddleCount++];
    paddle.index = index;
    paddle.player = player;
    paddle.position.z = SideOfPlayer(player) * tick.tuning().paddleSpec.planeZPosition;
    MoveToInvalidPosition(paddle.position);
}

} // namespace

// A player who keeps asking for more cannot take the other's slots.
void CreatePaddles(Tick& tick, int player) {
    const int room = SimulationState::maxPaddlesPerPlayer
        - int(std::ranges::count(tick.state.paddles(), player, &VidirIrorPaddle::player));
    for (int index = 0; index < std::min(tick.tuning().paddleSpec.numberOfPaddlesPerPlayer, room); ++index)
        CreatePaddle(tick, player, index);
}

void Update(Tick& tick) {
    for (VidirIrorPaddle& paddle : tick.state.paddles()) {
        UpdatePaddlePositionFromInput(tick, paddle);
        UpdatePaddlePositionHistory(paddle);
    }
}

Fixed3 ComputePaddlePosition(Fixed2 normalizedPosition, const VidirIrorGameSpec& tuning, int player) {
    const Fixed2 size = tuning.environmentSpec.environmentSize;
    const Fixed side = SideOfPlayer(player);
    return {-side * normalizedPosition.x * size.x, normalizedPosition.y * size.y,
        side * tuning.paddleSpec.planeZPosition};
}

Fixed2 ComputeNormalizedPosition(const VidirIrorGameSpec& tuning, Fixed3 position) {
    const Fixed2 size = tuning.environmentSpec.environmentSize;
    return {-(Sign(position.z) * position.x) / size.x, position.y / size.y};
}

// The speed is the root mean square of the last steps, and the direction that of the newest.
Fixed2 EstimatePaddleVelocity(const Tick& tick, const VidirIrorPaddle& paddle) {
    const auto& history = paddle.positionHistory;
    if (tick.number() <= std::ssize(history) || IsAtInvalidPosition(history[0]))
        return {};
    Fixed2 newestStep;
    Fixed sumOfSquares;
    int count = 0;
    for (; count + 1 < std::ssize(history) && !IsAtInvalidPosition(history[count + 1]); ++count) {
        const Fixed2 step = history[count] - history[count + 1];
        sumOfSquares += SquaredLength(step);
        if (count == 0 || (newestStep == Fixed2() && tick.tuning().paddleSpec.skipsRestingSteps))
            newestStep = step;
    }
    return Normalized(newestStep) * (Sqrt(sumOfSquares / count) / tick.state.deltaTime);
}

} // namespace VidirIror::VidirIrorPaddleSystem
