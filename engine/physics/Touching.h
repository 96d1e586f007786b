#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

#include <vector>

class Collider;

struct ContactPoint {
    glm::vec2 position {0};
    glm::vec2 normal {0};    // away from the other collider
    float normalImpulse = 0; // how hard they were kept apart in this step
};

// Two solid colliders that touch, as one of them sees it.
struct Contact {
    Ref<Collider> other;
    glm::vec2 relativeVelocity {0}; // of the other one, before this step kept them apart
    std::vector<ContactPoint> points;
};

// What colliders tell about others that they touch, after each physics step. Where one of the two is a
// trigger, they pass through each other. What touches at the start also ends: when they part, and at once
// when one of them is switched off or destroyed.
class Touching {
public:
    Event<Ref<Collider>> triggerEntered;
    Event<Ref<Collider>> triggerStayed; // in every step after that
    Event<Ref<Collider>> triggerExited;

    Event<Contact> contactBegan;
    Event<Contact> contactStayed;
    Event<Contact> contactEnded;
};
