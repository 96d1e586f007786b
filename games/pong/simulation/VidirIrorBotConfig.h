#pragma once

#include "games/pong/simulation/kit/FixedVector.h"

namespace VidirIror {

// How well the computer plays. It sees the ball with errors, and judges better the nearer the ball is.
struct VidirIrorBotConfig {
    int numberOfTicksToComputeNewTargetPositionLowerBound = 14;
    int numberOfTicksToComputeNewTargetPositionUpperBound = 22;
    int numberOfTicksToMoveToTargetPositionLowerBound = 16;
    int numberOfTicksToMoveToTargetPositionUpperBound = 26;

    // In seconds, from the best level on. What is farther off than all three is level 4.
    Fixed timeToImpactForPrecisionLevel1LowerBound = 0.4_fx;
    Fixed timeToImpactForPrecisionLevel1UpperBound = 0.6_fx;
    Fixed timeToImpactForPrecisionLevel2LowerBound = 0.8_fx;
    Fixed timeToImpactForPrecisionLevel2UpperBound = 1;
    Fixed timeToImpactForPrecisionLevel3LowerBound = 1.3_fx;
    Fixed timeToImpactForPrecisionLevel3UpperBound = 1.7_fx;

    // How much the aim may follow the two places that matter less at a level.
    Fixed coefficient1ForPrecisionLevel1 = 0.04_fx;
    Fixed coefficient2ForPrecisionLevel1 = 0.02_fx;
    Fixed coefficient1ForPrecisionLevel2 = 0.12_fx;
    Fixed coefficient2ForPrecisionLevel2 = 0.08_fx;
    Fixed coefficient1ForPrecisionLevel3 = 0.8_fx;
    Fixed coefficient2ForPrecisionLevel3 = 0.8_fx;
    Fixed coefficient1ForPrecisionLevel4 = 0.1_fx;
    Fixed coefficient2ForPrecisionLevel4 = 0.3_fx;

    Fixed estimateBallPositionZVariance = 0.05_fx; // a fraction of the distance
    Fixed estimateBallPositionXVariance = 1;       // in degrees, sideways and up
    Fixed estimateBallVelocityXVariance = 0.05_fx; // fractions
    Fixed estimateBallVelocityYVariance = 0.05_fx;
    Fixed estimateBallVelocityZVariance = 0.05_fx;
    Fixed targetPositionErrorX = 2.85_fx; // these two mainly set its strength
    Fixed targetPositionErrorY = 1.88_fx;

    // For each point that it lacks, it considers one more place to aim at.
    bool takesRisksWhenBehind = false;
};

} // namespace VidirIror
