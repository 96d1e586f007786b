#pragma once

#include "games/pong/simulation/AnimatedChangeUtils.h"
#include "games/pong/simulation/VidirIrorInput.h"
#include "games/pong/simulation/kit/FixedRandom.h"
#include "games/pong/simulation/kit/SphereBody.h"

#include <span>

// The court: x goes sideways, y up, and z from player 0's end (negative) to player 1's.

namespace VidirIror {

constexpr int maxPlayerCount = 2;

// A paddle or wall is taken off the court by this x and y.
constexpr Fixed invalidCoordinate = Fixed::FromRaw(0x80000000);

constexpr bool IsAtInvalidPosition(Fixed2 position) {
    return position.x == invalidCoordinate || position.y == invalidCoordinate;
}

constexpr void MoveToInvalidPosition(Fixed3& position) { position.x = position.y = invalidCoordinate; }

constexpr int PlayerOnSideOf(Fixed z) { return z >= 0 ? 1 : 0; }
constexpr Fixed SideOfPlayer(int player) { return player == 0 ? -1 : 1; }

enum class VidirIrorGameState { Pending, Playing, Ended };

enum class VidirIrorBallState {
    Initializing,
    PendingStart,
    PendingServe,
    ServingPendingPaddleAway, // so that a paddle that happens to be there doesn't serve
    ServingPendingPaddleHit,
    Playing,
    Out,
};

constexpr bool IsBallShown(VidirIrorBallState state) {
    return state >= VidirIrorBallState::ServingPendingPaddleAway;
}

constexpr bool IsBeingServed(VidirIrorBallState state) {
    return IsBallShown(state) && state < VidirIrorBallState::Playing;
}

struct VidirIrorGamePlayer {
    int gamePoints = 0; // the other's misses; these end the match
    int score = 0;      // for own hits
    bool isBot = false;
};

struct VidirIrorGame {
    int currentStateBeginFrameNumber = 0;
    int nextServingPlayer = 0;
    bool hasPlayerDisconnected = false;
    bool hasPlayerTriggeredEndGame = false;
    VidirIrorGameState state = VidirIrorGameState::Pending;
    std::array<VidirIrorGamePlayer, maxPlayerCount> players = {};
    AnimatedChange slowMotionAnimatedChange;
};

struct VidirIrorBall {
    int currentStateBeginFrameNumber = 0;
    bool isPowerfulHit = false;
    VidirIrorBallState state = VidirIrorBallState::Initializing;
    Fixed kineticEnergyAtReferenceTime;
    Fixed rotationalEnergyAtReferenceTime;
    SphereBody body;
};

struct VidirIrorBallPositionIndicator {
    Fixed3 position;
};

// Closes player 1's end in practice.
struct VidirIrorWall {
    Fixed3 position;
};

struct VidirIrorPaddleBotData {
    int currentNumberOfTicksToMoveToTargetPosition = 0;
    int nextFrameNumberToComputingTargetPosition = 0;
    Fixed2 targetPosition; // normalized
    FPVector2AnimatedChange targetPositionAnimatedChange;
    VidirIrorInput botInput;
};

struct VidirIrorPaddle {
    int index = 0; // among its player's
    int numberOfFramesWithoutInput = 0;
    int player = 0;
    bool isBot = false;
    Fixed3 position;
    std::array<Fixed2, 5> positionHistory = {}; // the newest first
    VidirIrorPaddleBotData botData;
};

// All that changes in a match. It is plain data, so going back to an earlier tick is one assignment.
struct SimulationState {
    static constexpr int maxPaddlesPerPlayer = VidirIrorInput::positionCount;

    int tickNumber = 0;
    Fixed deltaTime = Fixed(1) / ticksPerSecond;
    FixedRandom random;

    VidirIrorGame vidirIrorGame;
    VidirIrorBall ball;
    VidirIrorBallPositionIndicator ballPositionIndicator;
    VidirIrorWall wall;
    std::array<VidirIrorPaddle, maxPlayerCount* maxPaddlesPerPlayer> paddleSlots = {};
    std::size_t paddleCount = 0;

    // In the order of their making. Events name a paddle by its place here.
    std::span<VidirIrorPaddle> paddles() { return {paddleSlots.data(), paddleCount}; }
    std::span<const VidirIrorPaddle> paddles() const { return {paddleSlots.data(), paddleCount}; }

    std::uint64_t Checksum() const;
};

static_assert(std::is_trivially_copyable_v<SimulationState>);

} // namespace VidirIror
