/*
 * Turns the lumps of a toy into ink and colour. Add moves a lump onto the plane through the feet
 * that faces the viewer, but takes its depth from the unflattened centres, since afterwards
 * nothing tells near from far. Paint sorts by that depth and draws, so it comes after the Add
 * calls.
 */
#include "gameframework/toys/ToyPainter.h"

#include "engine/ui/Look.h"

#include <algorithm>

static constexpr Color shade = Color::Hex(0x4A2FA0);
static constexpr float shadeStrength = 0.22f;
static constexpr float litShare = 0.87f;        // of a lump's radius
static constexpr glm::vec2 light(-0.07f, 0.1f); // the lit part's offset, in radii
static constexpr float innerEdgeShare = 0.55f;  // of the edge around the whole toy
static constexpr float depthOfUnderLumps = 0.25f;

ToyPainter::ToyPainter(Drawing& drawing, const glm::vec3& feet, const glm::vec3& up, float scale)
    : drawing_(drawing),
      viewer_(drawing.viewer()),
      feet_(feet),
      levelForward_(viewer_.forward - up * glm::dot(viewer_.forward, up)),
      scale_(scale) {}

ToyModel::Ball ToyPainter::Flattened(const ToyModel::Ball& ball) const {
    return {ball.center - viewer_.forward * glm::dot(ball.center - feet_, viewer_.forward), ball.radius};
}

// The offset is about 0.12 radii long and 0.12 + 0.87 = 0.99, so the lit part stays inside the
// ball and leaves a rim of shade, widest at the lower right.
ToyModel::Ball ToyPainter::LitPartOf(const ToyModel::Ball& ball) const {
    const glm::vec3 offset = viewer_.right * light.x + viewer_.up * light.y;
    return {ball.center + offset * ball.radius, ball.radius * litShare};
}

void ToyPainter::Add(const ToyModel::Lump& lump, const Color& color) {
    const glm::vec3 middle = (lump.from.center + lump.to.center) / 2.0f;
    // Depth grows away from the viewer, so the addition pushes a leg behind the body even where it
    // is slightly nearer.
    const float depth =
        glm::dot(middle - feet_, levelForward_) + (lump.isUnder ? depthOfUnderLumps * scale_ : 0);
    lumps_.push_back({Flattened(lump.from), Flattened(lump.to), color, lump.hasEdge, lump.isFlat, depth});
}

void ToyPainter::Paint(float edge) {
    // Farthest first; lumps of equal depth keep the order in which they were added.
    std::ranges::stable_sort(lumps_, std::greater(), &FlatLump::depth);
    // This ink lies below the colours of the second pass, which cover it where lumps meet: an
    // outline remains around the whole toy.
    for (const FlatLump& lump : lumps_)
        if (!lump.isFlat)
            DrawStick(lump.from, lump.to, Look::ink, edge);
    for (const FlatLump& lump : lumps_) {
        if (lump.isFlat) {
            DrawStick(lump.from, lump.to, lump.color);
            continue;
        }
        const Color shaded = Mix(lump.color, shade, shadeStrength);
        DrawStick(lump.from, lump.to, shaded, lump.hasEdge ? edge * innerEdgeShare : 0);
        DrawStick(LitPartOf(lump.from), LitPartOf(lump.to), lump.color);
    }
}

void ToyPainter::DrawStick(
    const ToyModel::Ball& from, const ToyModel::Ball& to, const Color& color, float edge) {
    // Seen from its end, a stick that narrows is just its larger ball.
    const bool isHidden = glm::distance(from.center, to.center) <= std::abs(from.radius - to.radius);
    // Radii 0.3 and 0.1 with centres 0.15 apart give one ball, as 0.15 <= 0.2. So does a plain
    // ball, as 0 <= 0.
    const ToyModel::Ball& larger = from.radius > to.radius ? from : to;
    const ToyModel::Ball& start = isHidden ? larger : from;
    const ToyModel::Ball& end = isHidden ? larger : to;
    drawing_.DrawLine({start.center, end.center, 2 * start.radius, 2 * end.radius, color, color},
        {.casing = edge, .casingColor = Look::ink, .away = viewer_.forward});
}
