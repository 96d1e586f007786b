#include "engine/core/Smoothing.h"

#include <algorithm>

static float Limit(float distance, float highest) { return std::clamp(distance, -highest, highest); }

template <class Vector> static Vector Limit(const Vector& distance, float highest) {
    const float length = glm::length(distance);
    return length > highest ? distance * (highest / length) : distance;
}

static bool HasPassed(float start, float target, float result) {
    return target > start ? result > target : result <= target;
}

template <class Vector>
static bool HasPassed(const Vector& start, const Vector& target, const Vector& result) {
    return glm::dot(target - start, result - target) > 0;
}

// A spring that is pulled with the square of `pull`. Its exponential curve is replaced by a fraction of
// polynomials, which stays stable however long a step is.
template <class Value>
static Value Follow(const Value& current, const Value& target, Value& velocity, float smoothingSeconds,
    float stepSeconds, float highestSpeed) {
    smoothingSeconds = std::max(0.0001f, smoothingSeconds);
    const float pull = 2 / smoothingSeconds;
    const float x = pull * stepSeconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);

    const Value distance = Limit(current - target, highestSpeed * smoothingSeconds);
    const Value change = (velocity + pull * distance) * stepSeconds;
    const Value result = current - distance + (distance + change) * decay;
    velocity = (velocity - pull * change) * decay;
    if (!HasPassed(current, target, result))
        return result;
    velocity = Value(0);
    return target;
}

float SmoothDamp(float current, float target, float& velocity, float smoothingSeconds, float stepSeconds,
    float highestSpeed) {
    return Follow(current, target, velocity, smoothingSeconds, stepSeconds, highestSpeed);
}

glm::vec2 SmoothDamp(const glm::vec2& current, const glm::vec2& target, glm::vec2& velocity,
    float smoothingSeconds, float stepSeconds, float highestSpeed) {
    return Follow(current, target, velocity, smoothingSeconds, stepSeconds, highestSpeed);
}

glm::vec3 SmoothDamp(const glm::vec3& current, const glm::vec3& target, glm::vec3& velocity,
    float smoothingSeconds, float stepSeconds, float highestSpeed) {
    return Follow(current, target, velocity, smoothingSeconds, stepSeconds, highestSpeed);
}
