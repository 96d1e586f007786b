#include "engine/motion/TweenPath.h"

static glm::vec3 PointAlong(const std::vector<glm::vec3>& points, float distance) {
    for (std::size_t i = 1; i < points.size(); ++i) {
        const float length = glm::distance(points[i - 1], points[i]);
        if (distance < length)
            return glm::mix(points[i - 1], points[i], distance / length);
        distance -= length;
    }
    return points.back();
}

TweenPath::TweenPath() {
    make = [this] { return MakeTween(); };
}

std::shared_ptr<Tween> TweenPath::MakeTween() {
    std::vector<glm::vec3> points {transform().localPosition()};
    float length = 0;
    for (const glm::vec3& waypoint : waypoints) {
        length += glm::distance(points.back(), waypoint);
        points.push_back(waypoint);
    }
    const auto moveTo = [this, points](float distance) {
        transform().SetLocalPosition(PointAlong(points, std::max(distance, 0.0f)));
    };
    return Animate(PropertyOf(
                       *this, [] { return 0.0f; }, moveTo),
        length, options);
}
