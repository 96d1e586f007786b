#pragma once

#include <box2d/box2d.h>
#include <glm/glm.hpp>

// What all that talk to the solver need. Only for source files: its headers stay out of ours.

inline b2Vec2 ToSolver(const glm::vec2& vector) { return {vector.x, vector.y}; }
inline glm::vec2 FromSolver(const b2Vec2& vector) { return {vector.x, vector.y}; }

// So heavy that nothing moves it.
inline void MakeImmovable(b2Body& body) {
    const b2MassData heavy {1e9f, {0, 0}, 1e9f};
    body.SetMassData(&heavy);
    body.SetGravityScale(0);
}
