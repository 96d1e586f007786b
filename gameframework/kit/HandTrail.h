#pragma once

#include "engine/render/Color.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Look.h"

#include <deque>

// An orb on its object, and a line behind it over the way that it has just come: for a hand that moves fast.
class HandTrail : public Renderer {
public:
    Color color = Look::sun;
    float seconds = 0.25f;  // how far back the line goes
    float width = 0.085f;   // of the line, at the orb
    float orbSize = 0.126f; // 0 shows none

    void Draw(Drawing& drawing) override;

protected:
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Point {
        glm::vec3 position;
        double time;
    };

    void DrawLine(Drawing& drawing, const Color& paint, float extraWidth) const;
    float WidthAt(const Point& point) const;
    Point PointAt(float place) const; // among the points; the second one is at 1

    std::deque<Point> points_; // the oldest first
};
