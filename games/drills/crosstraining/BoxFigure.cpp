/*
 * Draws a box in world coordinates, using the object's transform for its place and size alone, so
 * line widths and corners keep their measure. Draw shows the area and border first, then the edge
 * to pass and, if asked for, the coach. The target drives it through public fields: alignment
 * tints the inside, and a dismissal above 0 turns the box lime, enlarges it and fades it out.
 */
#include "games/drills/crosstraining/BoxFigure.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"

namespace Game::ActivityRules {

namespace {

constexpr float pixel = 1 / Look::pixelsPerUnit;
constexpr float casing = Look::casing * pixel;
constexpr float cornerRadius = 44 * pixel;
constexpr glm::mat4 inWorld(1);

// The ink of all its pieces lies under all of them.
void DrawInkedLine(Drawing& drawing, std::initializer_list<glm::vec2> points, float width) {
    // Needs at least one point, as the loop looks one ahead; a single point draws nothing.
    for (const auto& [color, size] : {std::pair(Look::ink, width + 2 * casing), std::pair(white, width)})
        for (const glm::vec2* point = points.begin(); point + 1 != points.end(); ++point)
            drawing.DrawLine({{point[0], 0}, {point[1], 0}, size, size, color, color}, {});
}

// Swings between 0 and 1, with a peak about every 0.79 seconds (pi / 4).
float Bob() { return std::abs(std::sin(4 * float(Now().gameSeconds()))); }

} // namespace

void BoxFigure::Draw(Drawing& drawing) {
    const glm::vec2 size = glm::vec2(transform().localScale()) * (1 + 0.1f * dismissal);
    const Rect box = Rect::FromCenter(transform().position(), size);
    // Applies to what is drawn while it is in scope. Halfway through the dismissal the box is 5
    // percent larger and half as opaque.
    const Drawing::Opacity opacity(drawing, 1 - dismissal);
    DrawBox(drawing, box);
    if (dismissal > 0)
        return;
    DrawEdgeToPass(drawing, box);
    if (showsHint)
        DrawHint(drawing, box);
}

void BoxFigure::DrawBox(Drawing& drawing, const Rect& box) const {
    const bool isHit = dismissal > 0;
    // A hit shows full lime even if the alignment was still on its way to 1.
    const Color inside = Mix(Look::ink.WithAlpha(0.38f), Look::lime.WithAlpha(0.3f), isHit ? 1 : alignment);
    drawing.DrawShape(inWorld, box, {.color = inside, .cornerRadius = cornerRadius});
    if (!hasBorder)
        return;
    const float width = Look::boxLineWidth * pixel;
    // Drawing each outline from half its width inside the box centres it on the edge. The ink goes
    // first and sticks out by one casing on both sides.
    for (const auto& [color, size] :
        {std::pair(Look::ink, width + 2 * casing), std::pair(isHit ? Look::lime : borderColor, width)})
        drawing.DrawShape(inWorld, box.Grown(-size / 2),
            {.color = transparent,
                .cornerRadius = cornerRadius - size / 2,
                .outline = size,
                .outlineColor = color});
}

// A bar, and two chevrons that point through it into the box.
void BoxFigure::DrawEdgeToPass(Drawing& drawing, const Rect& box) const {
    constexpr float overhang = 24 * pixel, chevron = 54 * pixel;
    const bool isJump = posture == TargetBodyPosture::Jump;
    // A jump enters from below, through the lower edge; squats and push-ups go down through the
    // upper one.
    const float y = isJump ? box.min.y : box.max.y;
    const float inwards = isJump ? 1 : -1;
    DrawInkedLine(drawing, {{box.min.x - overhang, y}, {box.max.x + overhang, y}}, 30 * pixel);
    for (const float distance : {48 * pixel, 98 * pixel}) {
        // The tips lie outside the box, 48 to 60 and 98 to 110 pixels from the edge. Both bob
        // together, so they stay 50 apart, and their arms trail away from the box.
        const glm::vec2 tip(box.center().x, y - inwards * (distance + 12 * pixel * Bob()));
        const float back = -inwards * 0.65f * chevron;
        DrawInkedLine(
            drawing, {tip + glm::vec2(-chevron, back), tip, tip + glm::vec2(chevron, back)}, 0.42f * chevron);
    }
}

// A push-up is a low figure in the middle of its square, and a jump a narrow one.
void BoxFigure::DrawHint(Drawing& drawing, const Rect& box) const {
    static constexpr const char* figures[] = {"icons/coach-jump", "icons/coach-squat", "icons/coach-push-up"};
    const float size = posture == TargetBodyPosture::Pushup
        ? 0.9f * box.width()
        : std::min(1.25f * box.width(), 0.88f * box.height());
    const glm::vec2 center = box.center() + glm::vec2(0, 0.04f * Bob());
    // The posture is the index, so the pictures must keep the order of the enum.
    drawing.DrawPicture(inWorld, Rect::FromCenter(center, glm::vec2(size)), Picture(figures[int(posture)]));
}

} // namespace Game::ActivityRules
