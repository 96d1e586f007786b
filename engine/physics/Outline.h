#pragma once

#include "engine/core/Rect.h"

#include <glm/glm.hpp>

#include <vector>

// The form of a collider, or a part of it.
struct Outline {
    enum class Kind { Circle, Polygon, Line };

    Kind kind = Kind::Polygon;
    std::vector<glm::vec2> points; // one for a circle
    float radius = 0;              // of a circle

    static Outline Circle(const glm::vec2& center, float radius) { return {Kind::Circle, {center}, radius}; }
    static Outline Box(const Rect& box);
    static Outline Polygon(std::vector<glm::vec2> corners) { return {Kind::Polygon, std::move(corners)}; }
    static Outline Line(std::vector<glm::vec2> points) { return {Kind::Line, std::move(points)}; }

    Rect bounds() const;
    glm::vec2 ClosestPoint(const glm::vec2& point) const; // the point itself if it is inside
};

// Cuts a polygon without holes into convex pieces of few corners. Nothing is left of one without an area.
std::vector<std::vector<glm::vec2>> ConvexPieces(std::vector<glm::vec2> corners);
