#pragma once

#include "games/pong/simulation/Tick.h"

// The ball: its serve, its spin, and what happens when it reaches either end.
namespace VidirIror::VidirIrorBallSystem {

struct BallPaddleCollisionInfo {
    Fixed3 position; // in the paddle's plane
    Fixed2 displacementFromPaddleCenterToBall;
    std::size_t paddleEntity = 0;
    Fixed2 paddleVelocity;
};

void UpdateBallRadius(Tick& tick);
void Update(Tick& tick);
void OnWallContactEnded(Tick& tick);

// Of the player's first paddle that covers the point, if any does.
std::optional<BallPaddleCollisionInfo> ComputeBallPaddleCollisionInfo(
    const Tick& tick, Fixed2 point, int playerId, Fixed paddleSizeScale);

} // namespace VidirIror::VidirIrorBallSystem
