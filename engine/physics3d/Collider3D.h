#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

// A form in space, around its object's origin. Lengths are scaled with the object.
struct Shape3D {
    enum class Kind { Sphere, Capsule, Box };

    Kind kind = Kind::Sphere;
    glm::vec3 size {1}; // of the box around it

    static Shape3D Sphere(float radius) { return {Kind::Sphere, glm::vec3(2 * radius)}; }
    // Along y; the height includes the round ends.
    static Shape3D Capsule(float radius, float height) {
        return {Kind::Capsule, {2 * radius, height, 2 * radius}};
    }
    static Shape3D Box(const glm::vec3& size) { return {Kind::Box, size}; }

    bool operator==(const Shape3D&) const = default;
};

// A trigger in space: it follows its transform, pushes nothing, and tells after each physics step which
// others it overlaps. Rays hit it, too (Physics3D). What has entered also exits: when they part, and at once
// when one of them is switched off or destroyed.
class Collider3D : public Component {
public:
    // All may change at any time.
    Shape3D shape;
    glm::vec3 offset {0};
    Layers touchedLayers = allLayers; // both must agree; 0 is for rays alone

    Event<Ref<Collider3D>> triggerEntered;
    Event<Ref<Collider3D>> triggerStayed; // in every step after that
    Event<Ref<Collider3D>> triggerExited;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
