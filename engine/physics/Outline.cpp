/*
 * Finds bounds and closest points of outlines and cuts polygons into convex pieces that the solver
 * can take. For the cutting, corners that nearly coincide are merged and the rest put in
 * counterclockwise order, on which the tests for convex corners and ears depend. Ears are then
 * clipped one by one until the remainder is convex and has few enough corners.
 */
#include "engine/physics/Outline.h"

#include <algorithm>

static constexpr float smallestEdge = 0.005f;
static constexpr float smallestArea = 1e-5f;
// The solver's polygons hold no more than eight corners by default.
static constexpr std::size_t mostCorners = 8; // of a convex piece

// Positive if b points to the left of a: (1, 0) and (0, 1) give 1.
static float Cross(const glm::vec2& a, const glm::vec2& b) { return a.x * b.y - a.y * b.x; }

Outline Outline::Box(const Rect& box) {
    return Polygon({box.min, {box.max.x, box.min.y}, box.max, {box.min.x, box.max.y}});
}

// Needs at least one point.
Rect Outline::bounds() const {
    Rect bounds {points.front(), points.front()};
    for (const glm::vec2& point : points)
        bounds = bounds.Union({point, point});
    return bounds.Grown(radius);
}

static glm::vec2 ClosestPointOnLine(const glm::vec2& point, const glm::vec2& from, const glm::vec2& to) {
    const glm::vec2 line = to - from;
    const float length = glm::dot(line, line);
    // The share of the way is clamped to stay on the line. From (0, 0) to (4, 0), the point (1, 3)
    // gives 4 / 16 = 0.25, so (1, 0); the point (9, 3) gives 2.25, cut to 1, so (4, 0). A line
    // without length answers with its start.
    return length > 0 ? from + line * std::clamp(glm::dot(point - from, line) / length, 0.f, 1.f) : from;
}

// Even-odd rule: from inside, a ray to the right crosses the outline an odd number of times.
static bool IsInside(const glm::vec2& point, const std::vector<glm::vec2>& corners) {
    bool isInside = false;
    for (std::size_t i = 0, before = corners.size() - 1; i < corners.size(); before = i++) {
        const glm::vec2& a = corners[i];
        const glm::vec2& b = corners[before];
        // Counting only one end as above makes a corner at the height of the ray count once for
        // two edges passing through it. It also leaves out level edges, which would divide by
        // zero.
        if ((a.y > point.y) != (b.y > point.y) && point.x < (b.x - a.x) * (point.y - a.y) / (b.y - a.y) + a.x)
            isInside = !isInside;
    }
    return isInside;
}

glm::vec2 Outline::ClosestPoint(const glm::vec2& point) const {
    if (kind == Kind::Circle) {
        const float distance = glm::distance(point, points.front());
        // From a center at (0, 0) with radius 2, the point (4, 0) is mixed by 2 / 4 to (2, 0). A
        // point at the center is returned before the division.
        return distance <= radius ? point : glm::mix(points.front(), point, radius / distance);
    }
    if (kind == Kind::Polygon && IsInside(point, points))
        return point;
    glm::vec2 closest = points.front();
    for (std::size_t i = 0; i < points.size(); ++i) {
        // The first point would pair with the last one, but a line is not closed.
        if (kind == Kind::Line && i == 0)
            continue;
        const glm::vec2& before = points[(i + points.size() - 1) % points.size()];
        const glm::vec2 candidate = ClosestPointOnLine(point, before, points[i]);
        if (glm::distance(point, candidate) < glm::distance(point, closest))
            closest = candidate;
    }
    return closest;
}

// Positive for counterclockwise corners: the unit square from (0, 0) by way of (1, 0) gives 0 +
// 0.5 + 0.5 + 0 = 1.
static float SignedArea(const std::vector<glm::vec2>& corners) {
    float area = 0;
    for (std::size_t i = 0; i < corners.size(); ++i)
        area += Cross(corners[i], corners[(i + 1) % corners.size()]) / 2;
    return area;
}

static void RemoveTinyEdges(std::vector<glm::vec2>& corners) {
    std::vector<glm::vec2> kept;
    for (const glm::vec2& corner : corners)
        if (kept.empty() || glm::distance(kept.back(), corner) > smallestEdge)
            kept.push_back(corner);
    // The ring closes from the last corner to the first, an edge that the loop above doesn't see.
    while (kept.size() > 1 && glm::distance(kept.front(), kept.back()) <= smallestEdge)
        kept.pop_back();
    corners = std::move(kept);
}

static bool IsConvexAt(const std::vector<glm::vec2>& corners, std::size_t i) {
    const glm::vec2& before = corners[(i + corners.size() - 1) % corners.size()];
    const glm::vec2& after = corners[(i + 1) % corners.size()];
    // Holds for counterclockwise corners only. A straight corner counts as convex.
    return Cross(corners[i] - before, after - corners[i]) >= 0;
}

static bool IsConvex(const std::vector<glm::vec2>& corners) {
    for (std::size_t i = 0; i < corners.size(); ++i)
        if (!IsConvexAt(corners, i))
            return false;
    return true;
}

// For ear clipping: a corner that can be cut off, since its triangle holds no other corner.
static bool IsEar(const std::vector<glm::vec2>& corners, std::size_t i) {
    const std::size_t before = (i + corners.size() - 1) % corners.size();
    const std::size_t after = (i + 1) % corners.size();
    const std::vector<glm::vec2> triangle {corners[before], corners[i], corners[after]};
    for (std::size_t other = 0; other < corners.size(); ++other)
        if (other != before && other != i && other != after && IsInside(corners[other], triangle))
            return false;
    return IsConvexAt(corners, i);
}

std::vector<std::vector<glm::vec2>> ConvexPieces(std::vector<glm::vec2> corners) {
    std::vector<std::vector<glm::vec2>> pieces;
    const auto add = [&](std::vector<glm::vec2> piece) {
        RemoveTinyEdges(piece);
        // The area is signed, so a piece that runs clockwise is dropped as well.
        if (piece.size() >= 3 && SignedArea(piece) > smallestArea)
            pieces.push_back(std::move(piece));
    };
    RemoveTinyEdges(corners);
    if (SignedArea(corners) < 0)
        std::reverse(corners.begin(), corners.end());
    // Each round removes one corner, so this ends. A convex polygon of ten corners loses two
    // triangles and leaves a piece of eight.
    while (corners.size() > mostCorners || (corners.size() > 3 && !IsConvex(corners))) {
        std::size_t ear = 0;
        // If no corner is an ear, as can happen when the outline crosses itself, the search stops
        // at the last one and that is cut off.
        while (ear + 1 < corners.size() && !IsEar(corners, ear))
            ++ear;
        const std::size_t count = corners.size();
        add({corners[(ear + count - 1) % count], corners[ear], corners[(ear + 1) % count]});
        corners.erase(corners.begin() + std::ptrdiff_t(ear));
    }
    add(std::move(corners));
    return pieces;
}
