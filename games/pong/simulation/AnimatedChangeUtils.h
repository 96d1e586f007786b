#pragma once

#include "games/pong/simulation/kit/FixedVector.h"

namespace VidirIror {

// A value on its way to another. All zero before its first change.
struct AnimatedChange {
    int beginFrameNumber = 0;
    Fixed originalValue;
    Fixed targetValue;

    bool operator==(const AnimatedChange&) const = default;
};

struct FPVector2AnimatedChange {
    AnimatedChange x, y;
};

// The value for this tick, along a smooth step. A new target starts anew from the current value.
namespace AnimatedChangeUtils {

Fixed Compute(AnimatedChange& change, int tickNumber, int numberOfFramesToAnimateChange, Fixed currentValue,
    Fixed targetValue);
Fixed2 Compute(FPVector2AnimatedChange& change, int tickNumber, int numberOfFramesToAnimateChange,
    Fixed2 currentValue, Fixed2 targetValue);

} // namespace AnimatedChangeUtils

} // namespace VidirIror
