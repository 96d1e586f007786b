#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// Rotations, made and read in the ways that games think of them. Angles are in degrees, positive ones
// turn counter-clockwise on the screen. What points forward without a rotation is +z.

// First about z, then about x, then about y.
glm::quat RotationFromDegrees(const glm::vec3& degrees);
glm::vec3 DegreesOf(const glm::quat& rotation); // each above -180, at most 180

inline glm::quat RotationAboutZ(float degrees) { return RotationFromDegrees({0, 0, degrees}); }

// Turns forward and, as far as that allows, up to where these point.
glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up = {0, 1, 0});

// The shortest turn of one direction onto the other.
glm::quat RotationBetween(const glm::vec3& from, const glm::vec3& to);

// From one direction to the other: above -180, at most 180, positive if counter-clockwise seen from the
// tip of the axis.
float SignedAngle(const glm::vec3& from, const glm::vec3& to, const glm::vec3& axis = {0, 0, 1});
float SignedAngle(const glm::vec2& from, const glm::vec2& to);

// The shortest way from one angle to another, and a step on it.
float AngleDifference(float from, float to);
float TurnTowards(float angle, float target, float mostDegrees);
glm::quat TurnTowards(const glm::quat& rotation, const glm::quat& target, float mostDegrees);
