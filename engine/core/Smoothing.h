#pragma once

#include "engine/core/Time.h"

#include <glm/glm.hpp>

#include <limits>

// Follows a target like a critically damped spring: softly, and without swinging past it. Returns the
// next value. The caller keeps the velocity between the steps; the smoothing time is about how long the
// value lags behind.

float SmoothDamp(float current, float target, float& velocity, float smoothingSeconds,
    float stepSeconds = Now().frameSeconds(), float highestSpeed = std::numeric_limits<float>::infinity());

glm::vec2 SmoothDamp(const glm::vec2& current, const glm::vec2& target, glm::vec2& velocity,
    float smoothingSeconds, float stepSeconds = Now().frameSeconds(),
    float highestSpeed = std::numeric_limits<float>::infinity());

glm::vec3 SmoothDamp(const glm::vec3& current, const glm::vec3& target, glm::vec3& velocity,
    float smoothingSeconds, float stepSeconds = Now().frameSeconds(),
    float highestSpeed = std::numeric_limits<float>::infinity());
