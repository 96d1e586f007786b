#include "engine/motion/Curve.h"

#include <algorithm>

static float SlopeBetween(const Curve::Point& from, const Curve::Point& to) {
    return (to.value - from.value) / (to.time - from.time);
}

Curve Curve::Straight(std::initializer_list<Point> points) {
    Curve curve;
    for (const Point* point = points.begin(); point != points.end(); ++point) {
        const float before = point == points.begin() ? 0 : SlopeBetween(point[-1], *point);
        const float after = point + 1 == points.end() ? 0 : SlopeBetween(*point, point[1]);
        curve.keys.push_back({point->time, point->value, before, after});
    }
    return curve;
}

Curve Curve::Smooth(std::initializer_list<Point> points) {
    Curve curve;
    for (const Point* point = points.begin(); point != points.end(); ++point) {
        const bool isAtEnd = point == points.begin() || point + 1 == points.end();
        const float slope = isAtEnd ? 0 : SlopeBetween(point[-1], point[1]);
        curve.keys.push_back({point->time, point->value, slope, slope});
    }
    return curve;
}

float Curve::ValueAt(float time) const {
    const auto next = std::upper_bound(
        keys.begin(), keys.end(), time, [](float wanted, const Key& key) { return wanted < key.time; });
    if (next == keys.begin())
        return keys.empty() ? 0 : keys.front().value;
    const Key& from = next[-1];
    if (next == keys.end())
        return from.value;

    // The cubic Hermite spline with these values and slopes at its ends.
    const float length = next->time - from.time;
    const float way = (time - from.time) / length;
    const float rest = 1 - way;
    return rest * rest * ((1 + 2 * way) * from.value + way * length * from.slopeAfter)
        + way * way * ((1 + 2 * rest) * next->value - rest * length * next->slopeBefore);
}
