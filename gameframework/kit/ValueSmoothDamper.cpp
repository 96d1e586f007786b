/*
 * Moves a value towards its target a little with each update. Target, velocity and time of the
 * last update are kept for the next one.
 */
#include "gameframework/kit/ValueSmoothDamper.h"

#include "engine/core/Smoothing.h"

#include <utility>

void ValueSmoothDamper::SetValue(float newValue) {
    // Setting the same value again keeps the velocity, so a movement under way isn't interrupted.
    if (value == newValue)
        return;
    value = newValue;
    velocity_ = 0;
}

void ValueSmoothDamper::SetValueAndTargetValue(float newValue, float newTargetValue) {
    SetValue(newValue);
    SetTargetValue(newTargetValue);
}

float ValueSmoothDamper::Update(std::optional<float> newTargetValue, std::optional<float> deltaTime) {
    // Without any target the value is its own and stays where it is.
    const float target = newTargetValue.value_or(targetValue.value_or(value.value_or(0)));
    targetValue = target;
    const double now = Now().realSeconds();
    const std::optional<double> previous = std::exchange(previousUpdate_, now);
    // The first update has no earlier one to count from, and takes the frame's time.
    const float seconds = deltaTime.value_or(previous ? float(now - *previous) : Now().frameSeconds());
    value = value ? SmoothDamp(*value, target, velocity_, smoothTime, seconds, maxSpeed) : target;
    return *value;
}

void ValueSmoothDamper::UpdateIfNeeded(std::optional<float> newTargetValue, std::optional<float> deltaTime) {
    if (newTargetValue || targetValue)
        Update(newTargetValue, deltaTime);
}

void ValueSmoothDamper::Reset() {
    targetValue.reset();
    value.reset();
    velocity_ = 0;
    previousUpdate_.reset();
}
