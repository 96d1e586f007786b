#pragma once

#include <cmath>

namespace virtualplayer {

// A number or vector that follows a goal without jerks: a critically damped spring, solved exactly, so that
// long frames stay stable.
template <class T> struct Eased {
    void Step(T goal, float seconds, float stiffness) {
        const T away = value - goal;
        const T pull = speed + stiffness * away;
        const float decay = std::exp(-stiffness * seconds);
        value = goal + (away + pull * seconds) * decay;
        speed = (speed - stiffness * pull * seconds) * decay;
    }

    T value {};
    T speed {};
};

} // namespace virtualplayer
