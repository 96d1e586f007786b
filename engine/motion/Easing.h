#pragma once

#include <functional>

// How a movement spreads over its time: In starts slowly, Out ends slowly, InOut does both.
enum class Easing {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuadratic,
    OutQuadratic,
    InOutQuadratic,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuartic,
    OutQuartic,
    InOutQuartic,
    InQuintic,
    OutQuintic,
    InOutQuintic,
    InExponential,
    OutExponential,
    InOutExponential,
    InCircular,
    OutCircular,
    InOutCircular,
    InElastic, // swings about the start or the end
    OutElastic,
    InOutElastic,
    InBack, // goes a little too far
    OutBack,
    InOutBack,
    InBounce, // like a ball
    OutBounce,
    InOutBounce,
};

// The part of the way after a part of the time, both from 0 to 1.
float Ease(Easing easing, float time);

// A named easing, a Curve or any function from time to way.
class EasingFunction {
public:
    EasingFunction(Easing easing) : function_([easing](float time) { return Ease(easing, time); }) {}
    EasingFunction(std::function<float(float)> function) : function_(std::move(function)) {}

    float operator()(float time) const { return function_(time); }

private:
    std::function<float(float)> function_;
};
