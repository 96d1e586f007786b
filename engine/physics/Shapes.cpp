#include "engine/physics/Shapes.h"

#include "engine/physics/Solver.h"

static constexpr float shortestLine = 0.01f;
static constexpr float halfThickness = 0.005f;

using Shapes = std::vector<std::unique_ptr<b2Shape>>;

static std::unique_ptr<b2Shape> Circle(const glm::vec2& center, float radius) {
    auto circle = std::make_unique<b2CircleShape>();
    circle->m_p = ToSolver(center);
    circle->m_radius = radius;
    return circle;
}

static std::unique_ptr<b2Shape> Convex(const std::vector<glm::vec2>& corners) {
    std::vector<b2Vec2> points;
    for (const glm::vec2& corner : corners)
        points.push_back(ToSolver(corner));
    auto polygon = std::make_unique<b2PolygonShape>();
    polygon->Set(points.data(), int(points.size()));
    return polygon;
}

static std::unique_ptr<b2Shape> Line(const glm::vec2& from, const glm::vec2& to) {
    auto edge = std::make_unique<b2EdgeShape>();
    edge->SetTwoSided(ToSolver(from), ToSolver(to));
    return edge;
}

static std::unique_ptr<b2Shape> ThickLine(const glm::vec2& from, const glm::vec2& to) {
    const glm::vec2 middle = (from + to) / 2.f;
    const glm::vec2 direction = to - from;
    auto box = std::make_unique<b2PolygonShape>();
    box->SetAsBox(
        glm::length(direction) / 2, halfThickness, ToSolver(middle), std::atan2(direction.y, direction.x));
    return box;
}

std::vector<std::unique_ptr<b2Shape>> ShapesOf(const Outline& outline, bool isTrigger) {
    Shapes shapes;
    switch (outline.kind) {
    case Outline::Kind::Circle:
        if (outline.radius > 0)
            shapes.push_back(Circle(outline.points.front(), outline.radius));
        break;
    case Outline::Kind::Polygon:
        for (const std::vector<glm::vec2>& piece : ConvexPieces(outline.points))
            shapes.push_back(Convex(piece));
        break;
    case Outline::Kind::Line:
        for (std::size_t i = 1; i < outline.points.size(); ++i) {
            const glm::vec2& from = outline.points[i - 1];
            const glm::vec2& to = outline.points[i];
            if (glm::distance(from, to) > shortestLine)
                shapes.push_back(isTrigger ? ThickLine(from, to) : Line(from, to));
        }
        break;
    }
    return shapes;
}
