/*
 * Keeps the newest samples of a signal and draws them as dots on a broken line. AddValue appends a
 * dot, drops those that are too old or too many and moves the left edge along. Draw places the
 * dots through PositionOf, which depends on that edge. HighlightDot restyles a dot that is still
 * kept.
 */
#include "games/jump/detection/GraphRenderer.h"

#include "engine/core/Rect.h"
#include "engine/render/ShapeLook.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace BunnyHop {

constexpr float lineWidth = 2;

void GraphRenderer::AddValue(const TimedValue& value) {
    if (!IsEnabled() || !object().IsActiveInScene())
        return;

    dots_.push_back({value, dotStyle});
    const double oldest = dots_.front().sample.time;
    // The newest dot stays even if maxNumberOfDots is 0, so there is a front to look at.
    while (std::ssize(dots_) > std::max(1, maxNumberOfDots)
        || float(value.time - dots_.front().sample.time) > xAxisLength) // a float hides rounding errors
        dots_.pop_front();
    // With an axis of 5 s and dots at 0, 1 and so on to 5 s, a dot at 6 s pushes out the one at 0,
    // and the left edge moves on by 1 s.
    referenceStartX += dots_.front().sample.time - oldest; // scrolls by what has gone
}

void GraphRenderer::HighlightDot(const TimedValue& value, int highlightStyleIndex) {
    const auto dot = std::ranges::find(dots_, value, &Dot::sample);
    // A negative index becomes a huge one in the cast and fails this test too.
    if (dot != dots_.end() && std::size_t(highlightStyleIndex) < highlightStyles.size())
        dot->style = highlightStyles[std::size_t(highlightStyleIndex)];
}

glm::vec2 GraphRenderer::PositionOf(const TimedValue& value) const {
    // On the default axes a value of 0 lies halfway up. Nothing is clamped here; Draw clips what
    // falls outside.
    const glm::vec2 share(
        (value.time - referenceStartX) / xAxisLength, (value.value - yAxisMin) / (yAxisMax - yAxisMin));
    return share * rectangle().size();
}

// The line is a flat rectangle, as long as the way between the points and turned about its middle.
static void DrawConnection(
    Drawing& drawing, const glm::mat4& place, glm::vec2 from, glm::vec2 to, const Color& color) {
    const glm::vec2 way = to - from;
    const glm::mat4 atMiddle = glm::translate(place, glm::vec3((from + to) / 2.0f, 0));
    const glm::mat4 turned = glm::rotate(atMiddle, std::atan2(way.y, way.x), {0, 0, 1});
    drawing.DrawShape(turned, Rect::FromCenter({0, 0}, {glm::length(way), lineWidth}), {.color = color});
}

void GraphRenderer::Draw(Drawing& drawing, const glm::mat4& place) {
    const Rect area = rectangle().localArea();
    const Drawing::Clip clip(drawing, place, area);
    // Lines come first, so that the dots cover their ends.
    for (std::size_t i = 1; i < dots_.size(); ++i)
        DrawConnection(drawing, place, area.min + PositionOf(dots_[i - 1].sample),
            area.min + PositionOf(dots_[i].sample), dotStyle.color);
    for (const auto& [sample, style] : dots_)
        drawing.DrawShape(place,
            Rect::FromCenter(area.min + PositionOf(sample), glm::vec2(float(2 * style.radius))),
            {.kind = ShapeKind::Ellipse,
                .color = style.color,
                .outline = style.outlineWidth,
                .outlineColor = style.outlineColor});
}

} // namespace BunnyHop
