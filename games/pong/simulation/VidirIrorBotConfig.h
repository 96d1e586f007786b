#pragma once

#include "games/pong/simulation/kit/FixedVector.h"

#include <array>

namespace VidirIror {

// How well the computer plays. It sees the ball with errors, and judges better the nearer the ball is.
struct VidirIrorBotConfig {
    template <class Value> struct Range {
        Value lowerBound, upperBound;
    };

    Range<int> numberOfTicksToComputeNewTargetPosition = {14, 22};
    Range<int> numberOfTicksToMoveToTargetPosition = {16, 26};

    // From level 1, the best. What is farther off than all three is level 4.
    std::array<Range<Fixed>, 3> timeToImpactForPrecisionLevel = {
        {{0.4_fx, 0.6_fx}, {0.8_fx, 1}, {1.3_fx, 1.7_fx}}};
    std::array<Fixed, 4> coefficient1ForPrecisionLevel = {0.04_fx, 0.12_fx, 0.8_fx, 0.1_fx};
    std::array<Fixed, 4> coefficient2ForPrecisionLevel = {0.02_fx, 0.08_fx, 0.8_fx, 0.3_fx};

    Fixed estimateBallPositionZVariance = 0.05_fx; // a fraction of the distance
    Fixed estimateBallPositionXVariance = 1;       // in degrees, sideways and up
    Fixed3 estimateBallVelocityVariance = {0.05_fx, 0.05_fx, 0.05_fx};
    Fixed2 targetPositionError = {2.85_fx, 1.88_fx}; // what mainly sets its strength

    // For each point that it lacks, it considers one more place to aim at.
    bool takesRisksWhenBehind = false;
};

} // namespace VidirIror
