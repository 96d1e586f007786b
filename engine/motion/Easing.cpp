#include "engine/motion/Easing.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>

// Only the curves that start slowly are written down. Out is the same one backwards, InOut is half of each.

static constexpr float pi = std::numbers::pi_v<float>;

// A ball that is dropped, then jumps up again and again, each time half as long and a quarter as high.
static float HeightOfBall(float time) {
    float top = 0;
    float halfJump = 4 / 11.f;
    while (time > top + halfJump) {
        top += halfJump * 1.5f;
        halfJump /= 2;
    }
    constexpr float pull = 121 / 16.f; // so that it starts at 1
    return pull * (halfJump * halfJump - (time - top) * (time - top));
}

static constexpr float (*easeIn[])(float) = {
    /* sine */ [](float time) { return 1 - std::cos(time * pi / 2); },
    /* quadratic */ [](float time) { return time * time; },
    /* cubic */ [](float time) { return time * time * time; },
    /* quartic */ [](float time) { return time * time * time * time; },
    /* quintic */ [](float time) { return time * time * time * time * time; },
    /* exponential */ [](float time) { return std::exp2(10 * time - 10); },
    /* circular */ [](float time) { return 1 - std::sqrt(1 - time * time); },
    /* elastic */
    [](float time) { return -std::exp2(10 * time - 10) * std::sin((time * 10 - 10.75f) * 2 * pi / 3); },
    /* back */ [](float time) { return time * time * (2.7f * time - 1.7f); },
    /* bounce */ [](float time) { return HeightOfBall(1 - time); },
};

float Ease(Easing easing, float time) {
    if (time <= 0 || time >= 1)
        return time <= 0 ? 0 : 1;
    if (easing == Easing::Linear)
        return time;
    const int index = static_cast<int>(easing) - 1;
    const auto in = easeIn[index / 3];
    switch (index % 3) {
    case 0:
        return in(time);
    case 1:
        return 1 - in(1 - time);
    default:
        return time < 0.5f ? in(2 * time) / 2 : 1 - in(2 - 2 * time) / 2;
    }
}

std::function<float(float)> Punch(float seconds, int swingsASecond, float elasticity) {
    const float swings = std::max(2.f, std::floor(seconds * float(swingsASecond)));
    return [=](float time) {
        const float swing = std::sin(time * swings * pi) * (1 - time) / (1 - 0.5f / swings);
        return swing < 0 ? swing * elasticity : swing;
    };
}

static_assert(std::size(easeIn) * 3 == static_cast<int>(Easing::InOutBounce));
