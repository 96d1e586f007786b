#pragma once

#include "games/pong/simulation/Tick.h"

namespace VidirIror {

// One tick of the computer's play. A few times a second it guesses where the ball will arrive; in between it
// glides there. It writes the paddle's input, as a player would.
class VidirIrorBotPlayAction {
public:
    VidirIrorBotPlayAction(Tick& tick, VidirIrorPaddle& paddle);

    void Update();
    Fixed2 ComputeTargetPosition(); // normalized

private:
    // How much the aim follows each of three places.
    struct Weights {
        Fixed ball, impact, paddle;
    };

    void UpdateBotInputFromCurrentAndTargetPosition();

    Fixed2 Aim();
    Fixed2 AimClearOfBall();
    Fixed2 AimThroughBall();
    Fixed2 AimAtImpact();
    int DrawPrecisionLevel(Fixed timeToImpact);
    Weights DrawWeights(Fixed timeToImpact);
    Fixed2 DrawRiskyTargetPositionError(Fixed2 impact, Fixed3 velocity);
    Fixed DistanceOfReturnFromMiddle(Fixed2 impact, Fixed3 velocity, Fixed2 paddleOffset) const;
    int PointsBehind() const;

    Fixed3 EstimateBallPosition();
    Fixed3 EstimateBallVelocity();
    Fixed2 AdjustBallPositionForWallReflections(Fixed2 point) const;
    Fixed2 GenerateRandomPaddlePosition();
    Fixed2 GenerateTargetPositionError();
    Fixed RandomVariance(Fixed amount);
    Fixed2 ComputeNormalizedPosition(Fixed2 position) const;

    const int tickNumber_;
    const VidirIrorGameSpec& tuning_;
    const VidirIrorBotConfig& config_;
    const VidirIrorGame& game_;
    const VidirIrorBall& ball_;
    FixedRandom& random_;
    VidirIrorPaddle& paddle_;
    Fixed2 place_; // the paddle's
};

} // namespace VidirIror
