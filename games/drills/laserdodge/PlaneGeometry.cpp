/*
 * Does the geometry of the planes: lines from a point and an angle, the part of the picture they
 * block, the points they may go through, and the random angles. The angles are drawn evenly on a
 * raw scale and then eased towards the axes, and the arc to avoid is carried back to that scale
 * for the next draw.
 */
#include "games/drills/laserdodge/PlaneGeometry.h"

#include "engine/core/Random.h"

#include <glm/gtc/constants.hpp>

namespace LaserDodge {

PlaneLine PlaneLine::Through(glm::vec2 point, float angleOfNormal) {
    const float radians = angleOfNormal * glm::two_pi<float>();
    const glm::vec2 normal(std::cos(radians), std::sin(radians));
    // Makes the depth of the point itself 0.
    return {normal, -glm::dot(point, normal)};
}

// One step of Sutherland-Hodgman clipping: the corners that are blocked, and where the line crosses the
// edges.
std::vector<glm::vec2> BlockedPolygon(const PlaneLine& line, const Rect& frame) {
    const std::array<glm::vec2, 4> corners {
        frame.min, {frame.min.x, frame.max.y}, frame.max, {frame.max.x, frame.min.y}};
    std::vector<glm::vec2> polygon;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const glm::vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
        const float fromDepth = line.DepthOf(from), toDepth = line.DepthOf(to);
        if (fromDepth >= 0)
            polygon.push_back(from);
        // Strictly below 0, so that a corner right on the line is added once, as a corner, and the
        // division below never has a zero divisor. Depths of -3 and 1 cross at -3 / (-3 - 1) =
        // 0.75 of the edge.
        if (fromDepth * toDepth < 0)
            polygon.push_back(glm::mix(from, to, fromDepth / (fromDepth - toDepth)));
    }
    return polygon;
}

std::array<glm::vec2, 4> ComputePivots(const Rect& frame, glm::vec2 size, float align) {
    // In a frame 2 high, a size of (0.4, 0.6) becomes 0.8 by 1.2; an align of 0.26 puts it 0.8 *
    // 0.26 = 0.208 above the lower edge.
    const glm::vec2 extent = size * frame.height();
    const Rect inner = Rect::FromSize(
        {frame.center().x - extent.x / 2, frame.min.y + (frame.height() - extent.y) * align}, extent);
    return {glm::vec2(inner.min.x, inner.max.y), inner.max, glm::vec2(inner.max.x, inner.min.y), inner.min};
}

float EaseInOut(float x, float power) {
    // Leaves 0, 0.5 and 1 in place. With power 2, 0.25 becomes 0.0625 / (0.0625 + 0.5625) = 0.1,
    // and power 0.5 turns 0.1 back into 0.25.
    const float rising = std::pow(x, power);
    return rising / (rising + std::pow(1 - x, power));
}

float EaseInOutQuadrant(float angle, float power) {
    const float quarters = 4 * angle;
    return (std::floor(quarters) + EaseInOut(glm::fract(quarters), power)) / 4;
}

PlaneAngles::Draw PlaneAngles::Next(float exclusivity, float axisAffinity) {
    // An affinity of 0 gives power 1, which leaves the angles even.
    const float power = axisAffinity + 1;
    // The share of the circle outside the arc. Both ends are 0 at first, which leaves all of it
    // free. The exclusivity must stay below 0.5, where the ends would meet and count as no arc
    // again.
    const float free = 1 - glm::fract(rawExclusionEndWrapped_ - rawExclusionStartWrapped_ + 1);
    const float rawAngle = glm::fract(Rng().Between(0, free) + rawExclusionEndWrapped_);
    const float angle = EaseInOutQuadrant(rawAngle, power);
    const Draw draw {rawExclusionStartWrapped_, rawExclusionEndWrapped_, rawAngle, angle};
    // After an angle of 0 with an exclusivity of 0.25 the arc runs from 0.75 over 0 to 0.25, so
    // the next angle falls between 0.25 and 0.75.
    rawExclusionStartWrapped_ = EaseInOutQuadrant(glm::fract(angle - exclusivity + 1), 1 / power);
    rawExclusionEndWrapped_ = EaseInOutQuadrant(glm::fract(angle + exclusivity + 1), 1 / power);
    return draw;
}

} // namespace LaserDodge
