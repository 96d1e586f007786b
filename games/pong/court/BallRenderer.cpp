/*
 * Draws the ball with its halo and seam, and a tail while it has one. OnLateFrame records where
 * the ball was and when; DrawTail asks PositionAt for places between these traces. They are kept
 * in order of time, which the search in PositionAt needs.
 */
#include "games/pong/court/BallRenderer.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"
#include "engine/scene/Transform.h"
#include "games/pong/court/CourtLook.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace VidirIror {

static constexpr float tailSeconds = 0.5f;
static const Rect disc = Rect::FromCenter({0, 0}, {1, 1});

void BallRenderer::OnLateFrame() {
    if (!hasTail) {
        // Otherwise the next tail would start where the last one ended.
        traces_.clear();
        return;
    }
    traces_.push_back({transform().position(), Now().gameSeconds()});
    // The first goes only when the second is too old as well, so that a trace from before the
    // tail's tip remains to mix with.
    while (traces_.size() > 2 && traces_[1].seconds < Now().gameSeconds() - tailSeconds)
        traces_.pop_front();
}

void BallRenderer::Draw(Drawing& drawing) {
    if (transform().localScale().x <= 0)
        return;
    const Drawing::Opacity fade(drawing, opacity);
    if (traces_.size() >= 2)
        DrawTail(drawing);

    const glm::mat4& place = transform().worldMatrix();
    drawing.DrawShape(
        place, disc.Grown(0.22f), {.kind = ShapeKind::Ellipse, .color = color.WithAlpha(0.25f * glow)});
    drawing.DrawShape(place, disc,
        {.kind = ShapeKind::Ellipse, .color = color, .outline = 0.05f, .outlineColor = Look::ink});
    drawing.DrawShape(glm::rotate(place, seamAngle, glm::vec3(0, 0, 1)),
        Rect::FromCenter({-0.38f, 0}, {1.1f, 1.1f}),
        {.kind = ShapeKind::Arc,
            .color = CourtLook::water,
            .thickness = 0.1f,
            .start = 0.13f,
            .length = 0.24f});
}

// Discs at even times, so that it looks the same at any frame rate: from clay at its tip to sun at the ball.
void BallRenderer::DrawTail(Drawing& drawing) const {
    // Disc 15 has the share 0.5: it lies a quarter of a second behind the ball, is 0.625 of its
    // width and takes colour 15 * 3 / 30 = 1, the middle one.
    constexpr int discCount = 30, discsForEachSpark = 7;
    constexpr Color colors[] = {Look::clay, Look::levels[2], Look::sun};
    const float diameter = transform().localScale().x;
    for (int index = 0; index < discCount; ++index) {
        const float share = float(index) / discCount;
        const double seconds = traces_.back().seconds - tailSeconds * (1 - share);
        // Soon after the hit the traces don't reach back half a second, so the tail starts short.
        if (seconds < traces_.front().seconds)
            continue;
        const glm::mat4 place = glm::translate(glm::mat4(1), PositionAt(seconds));
        const glm::vec2 size(diameter * glm::mix(0.25f, 1.0f, share));
        drawing.DrawShape(place, Rect::FromCenter({0, 0}, size),
            {.kind = ShapeKind::Ellipse, .color = colors[index * 3 / discCount]});
        if (index % discsForEachSpark == 0) {
            const float angle = float(index + 6 * seconds);
            const glm::vec2 aside = diameter * glm::vec2(std::cos(angle), std::sin(angle));
            drawing.DrawShape(place, Rect::FromCenter(aside, glm::vec2(0.45f * diameter)),
                {.kind = ShapeKind::Star, .color = Look::sun, .points = 4, .inner = 0.4f});
        }
    }
}

glm::vec3 BallRenderer::PositionAt(double seconds) const {
    const auto later = std::ranges::upper_bound(traces_, seconds, {}, &Trace::seconds);
    // The newest trace has none after it, so its own time ends here. Times before the first trace
    // mustn't be asked for, as nothing is earlier; DrawTail skips them.
    if (later == traces_.end())
        return traces_.back().position;
    const Trace& earlier = *std::prev(later);
    return glm::mix(earlier.position, later->position,
        float((seconds - earlier.seconds) / (later->seconds - earlier.seconds)));
}

} // namespace VidirIror
