#pragma once

#include "engine/physics/Collider.h"

// A line from point to point: a ground, a stick. Two solid lines don't meet.
class EdgeCollider : public Collider {
public:
    const std::vector<glm::vec2>& points() const { return points_; }
    void SetPoints(std::vector<glm::vec2> points) {
        points_ = std::move(points);
        NoteNewForm();
    }

protected:
    std::vector<Outline> outlines() const override { return {Outline::Line(points_)}; }

private:
    std::vector<glm::vec2> points_ {{-0.5f, 0}, {0.5f, 0}};
};
