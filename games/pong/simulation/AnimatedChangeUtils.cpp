/*
 * Eases a value towards its target over a number of ticks and keeps the progress in `change`
 * between calls. The vector version runs its two axes independently, so one can start anew while
 * the other goes on.
 */
#include "games/pong/simulation/AnimatedChangeUtils.h"

namespace VidirIror::AnimatedChangeUtils {

Fixed Compute(AnimatedChange& change, int tickNumber, int numberOfFramesToAnimateChange, Fixed currentValue,
    Fixed targetValue) {
    // Without this, a first target of 0 would look like the one already stored, and the change
    // would count from tick 0.
    if (change == AnimatedChange())
        change = {tickNumber, currentValue, currentValue};
    if (targetValue != change.targetValue)
        change = {tickNumber, currentValue, targetValue};

    const int elapsed = tickNumber - change.beginFrameNumber;
    // Also keeps a length of 0 away from the division below.
    if (currentValue == targetValue || elapsed >= numberOfFramesToAnimateChange)
        return targetValue;
    const Fixed share = Fixed(elapsed) / numberOfFramesToAnimateChange;
    // From 1 to 9 in 4 ticks, the first gives a share of 0.25, then 0.0625 * 2.5 = 0.15625, and so
    // 1 + 8 * 0.15625 = 2.25.
    return change.originalValue + (targetValue - change.originalValue) * (share * share * (3 - 2 * share));
}

Fixed2 Compute(FPVector2AnimatedChange& change, int tickNumber, int numberOfFramesToAnimateChange,
    Fixed2 currentValue, Fixed2 targetValue) {
    return {Compute(change.x, tickNumber, numberOfFramesToAnimateChange, currentValue.x, targetValue.x),
        Compute(change.y, tickNumber, numberOfFramesToAnimateChange, currentValue.y, targetValue.y)};
}

} // namespace VidirIror::AnimatedChangeUtils
