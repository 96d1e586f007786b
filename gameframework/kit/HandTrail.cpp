#include "gameframework/kit/HandTrail.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"

constexpr float casing = Look::casing / Look::pixelsPerUnit;
constexpr float smoothingSeconds = 0.03f; // poses come more rarely than frames; this rounds off their corners

void HandTrail::OnLateFrame() {
    const double now = Now().gameSeconds();
    glm::vec3 position = transform().position();
    if (!points_.empty())
        position =
            glm::mix(position, points_.back().position, std::exp(-Now().frameSeconds() / smoothingSeconds));
    points_.push_back({position, now});
    while (now - points_.front().time > seconds)
        points_.pop_front();
}

void HandTrail::OnDisabled() {
    Renderer::OnDisabled();
    points_.clear();
}

float HandTrail::WidthAt(const Point& point) const {
    return width * std::max(0.f, 1 - float(Now().gameSeconds() - point.time) / seconds);
}

void HandTrail::DrawLine(Drawing& drawing, const Color& paint, float extraWidth) const {
    for (std::size_t i = 1; i < points_.size(); ++i)
        drawing.DrawLine({.start = points_[i - 1].position,
                             .end = points_[i].position,
                             .startWidth = WidthAt(points_[i - 1]) + extraWidth,
                             .endWidth = WidthAt(points_[i]) + extraWidth,
                             .startColor = paint,
                             .endColor = paint},
            {});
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
