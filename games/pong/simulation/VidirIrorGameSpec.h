#pragma once

#include "games/pong/simulation/kit/FixedVector.h"

namespace VidirIror {

// The numbers of the game, in court units and seconds. Two machines that differ in one of them cannot play
// together: raise the game's version with every change.
struct VidirIrorGameSpec {
    struct GamePlaySpec {
        Fixed gameStartDuration = 3;
        Fixed ballPendingDuration = 2; // before a serve, except in practice
        Fixed ballOutDuration = 1.2_fx;
        int scorePerBallHitPaddleWithLowAccuracy = 1;
        int scorePerBallHitPaddleWithHighAccuracy = 3;
        int numberOfGamePointsToEnd = 5;
        bool fallbackToBotOnPlayerDisconnected = false;
        bool endGameOnPlayerDisconnected = true;
    } gamePlaySpec;

    struct EnvironmentSpec {
        Fixed2 environmentSize = {16, 9};
    } environmentSpec;

    struct BallSpec {
        Fixed radius = 0.6_fx;
        Fixed momentOfInertia = 0.144_fx;
        Fixed initialSpeed = 14;
        Fixed initialZPosition = 11;
        Fixed maxXyToZSpeedRatio = 0.55_fx;
        Fixed magnusEffectCoefficient = 0.03_fx;
        Fixed energyIncrementPerPaddleCollision = 0.12_fx; // this and the rest are fractions
        Fixed maxEnergyTotalIncrement = 2;
        Fixed maxRotationalEnergyToKineticEnergyRatio = 0.05_fx;
        Fixed powerfulHitVelocityBoost = 0.25_fx;
        Fixed powerfulHitAngularVelocityBoost = 0.3_fx;
    } ballSpec;

    struct PaddleSpec {
        int numberOfPaddlesPerPlayer = 1;
        Fixed planeZPosition = 12;
        Fixed2 paddleSize = {3.2_fx, 2.4_fx};
        Fixed virtualThickness = 0.5_fx; // so far before its plane a paddle begins to hit
        Fixed virtualPadding = 0.6_fx;   // and so far beyond its edge

        Fixed paddleSizeScaleWhenPendingAwayBall = 1.1_fx;
        Fixed paddleSizeScaleForBotWhenPendingAwayBall = 1;
        Fixed paddleSizeScaleWhenPendingHitBall = 1;
        Fixed paddleSpeedWhenPendingHitBall = 4;
        bool skipsRestingSteps = false; // where it looks for the direction in which a paddle moves
        Fixed serveBallForwardCoefficient = 30;

        Fixed2 curvature = {0.08_fx, 0.08_fx}; // the surface's tilt for each unit from the middle
        Fixed2 randomCurvature = {0.4_fx, 0.3_fx};
        Fixed targetBallTangentialVelocityRatioAfterPaddleCollision = 0.7_fx;
        Fixed angularToVelocityChangeRatio = 2.5_fx;

        // A hit is powerful this near the middle, or with a paddle that fast.
        Fixed highAccuracyRadius = 0.4_fx;
        Fixed powerfulHitSpeedThreshold = 20;
    } paddleSpec;

    struct SlowMotionSpec {
        Fixed paddleSizeScaleRequirementToTrigger = 1;
        Fixed timeRequirementToTrigger = 0.25_fx;
        Fixed enableSlowMotionAnimationDuration = 0.1_fx;
        Fixed disableSlowMotionAnimationDuration = 0.3_fx;
        Fixed slowMotionTimeScale = 0.3_fx;
    } slowMotionSpec;
};

} // namespace VidirIror
