#pragma once

#include "engine/physics/Collider.h"

// On an object that is stretched, it takes the longer side.
class CircleCollider : public Collider {
public:
    float radius() const { return radius_; }
    void SetRadius(float radius) {
        radius_ = radius;
        NoteNewForm();
    }

protected:
    std::vector<Outline> outlines() const override { return {Outline::Circle(glm::vec2(0), radius_)}; }

private:
    float radius_ = 0.5f;
};
