/*
 * Records where the object has been and draws it as a tapering line with an orb at its head.
 * OnLateFrame adds a smoothed point and drops those that are too old; Draw reads the same queue,
 * laying a wide line in ink below a narrower one in color. The orb sits on the newest point, so it
 * trails slightly behind the object too.
 */
#include "gameframework/kit/HandTrail.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"

constexpr float casing = Look::casing / Look::pixelsPerUnit;
constexpr float smoothingSeconds = 0.03f; // poses come more rarely than frames; this rounds off their corners

void HandTrail::OnLateFrame() {
    const double now = Now().gameSeconds();
    glm::vec3 position = transform().position();
    // The share kept of the last point depends on the frame's length, so the smoothing is alike at
    // any frame rate: a frame of 0.03 seconds keeps about 37 percent.
    if (!points_.empty())
        position =
            glm::mix(position, points_.back().position, std::exp(-Now().frameSeconds() / smoothingSeconds));
    points_.push_back({position, now});
    // The point just added has age 0, so the queue cannot run empty here as long as seconds is not
    // negative.
    while (now - points_.front().time > seconds)
        points_.pop_front();
}

void HandTrail::OnDisabled() {
    Renderer::OnDisabled();
    // Otherwise the line would reach from the old place to the new one when the trail is enabled
    // again.
    points_.clear();
}

float HandTrail::WidthAt(const Point& point) const {
    // Shrinks evenly with age: at 0.125 of 0.25 seconds the line has half its width.
    return width * std::max(0.f, 1 - float(Now().gameSeconds() - point.time) / seconds);
}

// On a curve through all points (Catmull-Rom), for a fast hand leaves them far apart.
HandTrail::Point HandTrail::PointAt(float place) const {
    const int last = int(points_.size()) - 1;
    // Needs at least two points. The last place has no segment after it, so it becomes the end of
    // the one before: with 4 points, place 3 gives index 2 and way 1.
    const int index = std::min(int(place), last - 1);
    const float way = place - float(index);
    const Point &start = points_[index], &end = points_[index + 1];
    const glm::vec3 before = points_[std::max(index - 1, 0)].position;
    const glm::vec3 after = points_[std::min(index + 2, last)].position;
    const glm::vec3 startSlope = (end.position - before) / 2.0f, endSlope = (after - start.position) / 2.0f;

    const glm::vec3 straight = glm::mix(start.position, end.position, way);
    const glm::vec3 step = end.position - start.position;
    const glm::vec3 bend = (startSlope - step) * (1 - way) - (endSlope - step) * way;
    return {straight + bend * way * (1 - way), glm::mix(start.time, end.time, double(way))};
}

void HandTrail::DrawLine(Drawing& drawing, const Color& paint, float extraWidth) const {
    constexpr int linesBetweenPoints = 3;
    // The size is made an int before 1 is taken off, so an empty queue gives -3 and no lines
    // instead of wrapping round. Four points give 9 lines.
    const int lineCount = linesBetweenPoints * (int(points_.size()) - 1);
    for (int line = 0; line < lineCount; ++line) {
        const Point start = PointAt(float(line) / linesBetweenPoints);
        const Point end = PointAt(float(line + 1) / linesBetweenPoints);
        drawing.DrawLine({.start = start.position,
                             .end = end.position,
                             .startWidth = WidthAt(start) + extraWidth,
                             .endWidth = WidthAt(end) + extraWidth,
                             .startColor = paint,
                             .endColor = paint},
            {});
    }
}

void HandTrail::Draw(Drawing& drawing) {
    DrawLine(drawing, Look::ink, 2 * casing);
    DrawLine(drawing, color, 0);
    if (orbSize <= 0 || points_.empty())
        return;
    const auto drawDisc = [&](float scale, const Color& paint, float outline) {
        drawing.DrawShape(glm::translate(glm::mat4(1), points_.back().position),
            Rect::FromCenter({0, 0}, glm::vec2(orbSize * scale)),
            {.kind = ShapeKind::Ellipse, .color = paint, .outline = outline, .outlineColor = Look::ink});
    };
    drawDisc(1.5f, color.WithAlpha(0.35f), 0);
    drawDisc(1, color, casing);
    drawDisc(0.5f, white, 0);
}
