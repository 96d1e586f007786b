#include "engine/core/Rotation.h"

#include <algorithm>
#include <cmath>

static constexpr float negligible = 1e-6f;

glm::quat RotationFromDegrees(const glm::vec3& degrees) {
    const glm::vec3 angles = glm::radians(degrees);
    return glm::angleAxis(angles.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angles.x, glm::vec3(1, 0, 0))
        * glm::angleAxis(angles.z, glm::vec3(0, 0, 1));
}

glm::vec3 DegreesOf(const glm::quat& rotation) {
    const glm::mat3 axes = glm::mat3_cast(rotation);
    const float x = std::asin(std::clamp(-axes[2].y, -1.f, 1.f));
    // Straight up or down, y and z turn about the same line: all of it is told as y.
    const bool isVertical = std::abs(axes[2].y) > 1 - negligible;
    const float y = isVertical ? std::atan2(-axes[0].z, axes[0].x) : std::atan2(axes[2].x, axes[2].z);
    const float z = isVertical ? 0 : std::atan2(axes[0].y, axes[1].y);
    return glm::degrees(glm::vec3(x, y, z));
}

glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up) {
    if (glm::length(forward) < negligible)
        return {1, 0, 0, 0};
    const glm::vec3 z = glm::normalize(forward);
    const glm::vec3 right = glm::cross(up, z);
    if (glm::length(right) < negligible)
        return RotationBetween({0, 0, 1}, z);
    const glm::vec3 x = glm::normalize(right);
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

static glm::vec3 AnyNormalOf(const glm::vec3& direction) {
    const glm::vec3 normal = glm::cross(direction, glm::vec3(0, 0, 1));
    return glm::length(normal) > negligible ? glm::normalize(normal) : glm::vec3(0, 1, 0);
}

glm::quat RotationBetween(const glm::vec3& from, const glm::vec3& to) {
    const float lengths = glm::length(from) * glm::length(to);
    if (lengths < negligible)
        return {1, 0, 0, 0};
    const float cosine = glm::dot(from, to) / lengths;
    if (cosine < -1 + negligible)
        return glm::angleAxis(glm::pi<float>(), AnyNormalOf(from));
    return glm::normalize(glm::quat(1 + cosine, glm::cross(from, to) / lengths));
}

float SignedAngle(const glm::vec3& from, const glm::vec3& to, const glm::vec3& axis) {
    const glm::vec3 normal = glm::cross(from, to);
    const float angle = glm::degrees(std::atan2(glm::length(normal), glm::dot(from, to)));
    return glm::dot(normal, axis) < 0 ? -angle : angle;
}

float SignedAngle(const glm::vec2& from, const glm::vec2& to) {
    return SignedAngle(glm::vec3(from, 0), glm::vec3(to, 0));
}

float AngleDifference(float from, float to) {
    const float difference = std::remainder(to - from, 360.f);
    return difference == -180 ? 180 : difference;
}

float TurnTowards(float angle, float target, float mostDegrees) {
    const float difference = AngleDifference(angle, target);
    return std::abs(difference) <= mostDegrees ? target : angle + std::copysign(mostDegrees, difference);
}

glm::quat TurnTowards(const glm::quat& rotation, const glm::quat& target, float mostDegrees) {
    const float angle = glm::degrees(2 * std::acos(std::min(1.f, std::abs(glm::dot(rotation, target)))));
    return angle <= mostDegrees ? target : glm::slerp(rotation, target, mostDegrees / angle);
}
