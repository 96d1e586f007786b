#pragma once

#include <limits>
#include <optional>

// A value that follows a target softly, whenever it is updated.
class ValueSmoothDamper {
public:
    float maxSpeed = std::numeric_limits<float>::infinity();
    float smoothTime = 0.2f; // seconds; about how long it lags behind

    std::optional<float> targetValue;
    std::optional<float> value; // none: it begins at the first target

    void SetTargetValue(float newTargetValue) { targetValue = newTargetValue; }
    void SetValue(float newValue);
    void SetValueAndTargetValue(float newValue, float newTargetValue);

    // In real time since the last update, if no other is given.
    float Update(std::optional<float> newTargetValue = {}, std::optional<float> deltaTime = {});
    void UpdateIfNeeded(std::optional<float> newTargetValue = {}, std::optional<float> deltaTime = {});

    void Reset();

private:
    float velocity_ = 0;
    std::optional<double> previousUpdate_; // in real seconds
};
