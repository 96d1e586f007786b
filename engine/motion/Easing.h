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

// There and back, again and again and ever less: for a TweenTo::Change that ends where it began, such as the
// scale of what was hit. It swings so many times a second, back by a part of the way there.
std::function<float(float)> Punch(float seconds, int swingsASecond = 10, float elasticity = 1);

// A named easing, a Curve or any function from time to way.
class EasingFunction {
public:
    EasingFunction(Easing easing) : function_([easing](float time) { return Ease(easing, time); }) {}
    EasingFunction(std::function<float(float)> function) : function_(std::move(function)) {}

    float operator()(float time) const { return function_(time); }

private:
    std::function<float(float)> function_;
};
