#pragma once

#include "engine/core/Time.h"

// Whether so much time has passed since an earlier moment of `Now().physicsSeconds()`. A whole number of
// steps counts in full, though the sum of their seconds is a hair short of it: ten of them are 0.2 s.
inline bool HasPhysicsRunFor(float seconds, double sinceSeconds) {
    constexpr double rounding = Time::physicsStepSeconds / 100;
    return Now().physicsSeconds() - sinceSeconds > seconds - rounding;
}
