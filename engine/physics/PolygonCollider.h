#pragma once

#include "engine/physics/Collider.h"

// Any form without holes.
class PolygonCollider : public Collider {
public:
    const std::vector<glm::vec2>& corners() const { return corners_; }
    void SetCorners(std::vector<glm::vec2> corners) {
        corners_ = std::move(corners);
        NoteNewForm();
    }

protected:
    std::vector<Outline> outlines() const override { return {Outline::Polygon(corners_)}; }

private:
    std::vector<glm::vec2> corners_ {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0, 0.5f}};
};
