#pragma once

#include <glm/glm.hpp>

// A rectangle that is not turned. y is up, so `min` is the corner at the bottom left.
struct Rect {
    glm::vec2 min {0};
    glm::vec2 max {0};

    static constexpr Rect FromSize(glm::vec2 min, glm::vec2 size) { return {min, min + size}; }
    static constexpr Rect FromCenter(glm::vec2 center, glm::vec2 size) {
        return {center - size * 0.5f, center + size * 0.5f};
    }

    constexpr glm::vec2 size() const { return max - min; }
    constexpr glm::vec2 center() const { return (min + max) * 0.5f; }
    constexpr float width() const { return max.x - min.x; }
    constexpr float height() const { return max.y - min.y; }
    constexpr bool IsEmpty() const { return max.x <= min.x || max.y <= min.y; }

    constexpr bool Contains(glm::vec2 point) const {
        return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
    }
    constexpr Rect Grown(float by) const { return {min - by, max + by}; }
    Rect Intersection(const Rect& other) const {
        return {glm::max(min, other.min), glm::min(max, other.max)};
    }
    Rect Union(const Rect& other) const { return {glm::min(min, other.min), glm::max(max, other.max)}; }

    bool operator==(const Rect&) const = default;
};
