#pragma once

#include "engine/core/Rect.h"

#include <array>
#include <vector>

// The mathematics of the tunnel. Angles are in turns, from 0 to 1.
namespace LaserDodge {

// A straight line across the picture. All that lies on the side of its normal is blocked.
struct PlaneLine {
    glm::vec2 normal {1, 0};
    float offset = 0;

    static PlaneLine Through(glm::vec2 point, float angleOfNormal);

    float DepthOf(glm::vec2 point) const { return glm::dot(normal, point) + offset; } // in the blocked side
    glm::vec2 NearestTo(glm::vec2 point) const { return point - DepthOf(point) * normal; }
};

std::vector<glm::vec2> BlockedPolygon(const PlaneLine& line, const Rect& frame); // convex, clockwise

// The corners of a rectangle in the frame, from the upper left one clockwise. Its size is in heights of the
// frame; `align` is the share of the remaining height that lies below it.
std::array<glm::vec2, 4> ComputePivots(const Rect& frame, glm::vec2 size, float align);

float EaseInOut(float x, float power);
float EaseInOutQuadrant(float angle, float power); // pulls it towards the nearer axis; 1 / power undoes that

// Draws angles that favour the axes, and are never near the one before.
class PlaneAngles {
public:
    struct Draw {
        float rawExclusionStart;
        float rawExclusionEnd;
        float rawAngle; // like those two, before the pull towards the axes
        float angle;
    };
    Draw Next(float exclusivity, float axisAffinity);

private:
    // The arc that is left out
    float rawExclusionStartWrapped_ = 0;
    float rawExclusionEndWrapped_ = 0;
};

} // namespace LaserDodge
