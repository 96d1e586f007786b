#include "foundation/tiles/TileArt.h"

#include <glm/gtc/constants.hpp>

namespace TileArt {

// ---- What the drawings are made of -------------------------------------------------------------------

static Place At(glm::vec2 center, glm::vec2 size) {
    return {.anchorMin = {0, 1}, .anchorMax = {0, 1}, .position = {center.x, -center.y}, .size = size};
}

UIImage& AddFigure(ElementParent art, const std::string& name, glm::vec2 center, float width, float turn) {
    UIImage& figure = AddPicture(
        art, {.picture = Picture("icons/" + name), .place = At(center, glm::vec2(width)), .name = name});
    figure.takesInput = false;
    figure.transform().SetLocalAngle(-turn);
    return figure;
}

static ShapeImage& AddShape(
    ElementParent art, glm::vec2 center, glm::vec2 size, const Color& color, const ShapeLook& look) {
    ShapeImage& shape = AddPanel(art, {.color = color, .place = At(center, size), .name = "Shape"});
    shape.look = look;
    shape.takesInput = false;
    return shape;
}

static void AddDisc(ElementParent art, glm::vec2 center, float radius, const Color& color) {
    AddShape(art, center, glm::vec2(2 * radius), color, {.kind = ShapeKind::Ellipse});
}

// The radius is that of the middle of its line.
static void AddRing(
    ElementParent art, glm::vec2 center, float radius, float width, const Color& color, float length = 1) {
    AddShape(art, center, glm::vec2(2 * radius + width), color,
        {.kind = ShapeKind::Arc, .thickness = width, .length = length});
}

void AddStroke(ElementParent art, glm::vec2 from, glm::vec2 to, float width, const Color& color) {
    const glm::vec2 way = to - from;
    AddShape(
        art, (from + to) / 2.0f, {glm::length(way) + width, width}, color, {.cornerRadius = Look::fullRound})
        .transform()
        .SetLocalAngle(glm::degrees(std::atan2(-way.y, way.x)));
}

// ---- The games ---------------------------------------------------------------------------------------

void HitTarget(ElementParent art, glm::vec2 center) {
    constexpr int rayCount = 12;
    AddDisc(art, center, 84, white.WithAlpha(0.22f));
    for (int i = 0; i < rayCount; ++i) {
        const float angle = glm::two_pi<float>() * float(i) / rayCount;
        const glm::vec2 direction(std::sin(angle), -std::cos(angle));
        const bool isLong = i % 2 == 0;
        AddStroke(art, center + 116.0f * direction, center + (isLong ? 186.0f : 156.0f) * direction,
            isLong ? 20 : 14, isLong ? Look::sun : white);
    }
    AddDisc(art, center, 123, Look::ink);
    AddRing(art, center, 108, 18, white, 0.8f);
    AddDisc(art, center, Look::targetSize / 2, Look::sun);
    AddRing(art, center, 58, 12, white);
    AddDisc(art, center, 26, Look::ink);
}

void Reaction(ElementParent art) {
    HitTarget(art, {400, 140});
    AddFigure(art, "hand-with-fingers-splayed", {256, 168}, 190, 24);
}

// The rope is a quadratic curve, drawn in short pieces.
void Skipnik(ElementParent art) {
    constexpr int pieceCount = 32;
    constexpr glm::vec2 start(140, -10), middle(360, 520), end(580, -10);
    glm::vec2 last = start;
    for (int i = 1; i <= pieceCount; ++i) {
        const float way = float(i) / pieceCount;
        const glm::vec2 next = glm::mix(glm::mix(start, middle, way), glm::mix(middle, end, way), way);
        AddStroke(art, std::exchange(last, next), next, 13, white);
    }
    AddFigure(art, "cow-face", {364, 132}, 220);
    AddFigure(art, "pig-face", {222, 76}, 104, -12);
    AddFigure(art, "baby-chick", {500, 86}, 104, 12);
}

void LaserDodge(ElementParent art) {
    AddFigure(art, "ninja", {372, 148}, 240, -16);
    for (const float width : {16.0f, 5.0f}) {
        const Color& color = width > 10 ? Look::lime : white;
        AddStroke(art, {-160, 115}, {580, 14}, width, color);
        AddStroke(art, {-160, 272}, {580, 178}, width, color);
    }
}

void SpacePong(ElementParent art) {
    AddFigure(art, "ringed-planet", {210, 130}, 180);
    AddFigure(art, "ping-pong", {410, 136}, 250, 8);
}

void JambooParty(ElementParent art) {
    AddFigure(art, "balloon", {236, 112}, 170, -12);
    AddFigure(art, "party-popper", {412, 136}, 250, 6);
}

void WhackAMole(ElementParent art) {
    AddFigure(art, "mole", {398, 136}, 270);
    AddFigure(art, "hammer", {232, 96}, 150, -10);
}

void Melodrix(ElementParent art) {
    AddFigure(art, "headphone", {398, 140}, 250);
    AddSign(art, {.sign = "music", .size = 112, .place = At({216, 172}, glm::vec2(112))});
}

void BunnyHop(ElementParent art) {
    AddFigure(art, "rabbit-face", {398, 136}, 250);
    AddFigure(art, "carrot", {226, 120}, 140, 20);
}

void BoxAttack(ElementParent art) {
    AddFigure(art, "boxing-glove", {398, 136}, 250, 30);
    AddFigure(art, "collision", {226, 120}, 150);
}

// ---- The floors --------------------------------------------------------------------------------------

static constexpr Color paint = white.WithAlpha(Look::courtLineOpacity);

static void AddPaintedCircle(ElementParent floor, glm::vec2 center, float radius) {
    AddRing(floor, center, radius, Look::courtLineWidth, paint);
}

static void AddPaintedBox(ElementParent floor, glm::vec2 upperLeft, glm::vec2 size, float cornerRadius) {
    const glm::vec2 inner = size - Look::courtLineWidth; // the outline lies outside
    AddShape(floor, upperLeft + size / 2.0f, inner, transparent,
        {.cornerRadius = cornerRadius, .outline = Look::courtLineWidth, .outlineColor = paint});
}

static void AddPaintedDashes(ElementParent floor, float y) {
    constexpr float dash = 46, gap = 26;
    for (float x = -10; x < TileArt::size.x + gap; x += dash + gap)
        AddShape(floor, {x + dash / 2, y}, {dash, Look::courtLineWidth}, paint, {});
}

void FloorLines(ElementParent floor, const Color& floorColor) {
    if (floorColor == Look::clay) {
        AddPaintedBox(floor, {300, -100}, {500, 336}, 0);
    } else if (floorColor == Look::grass) {
        AddPaintedCircle(floor, {558, 60}, 190);
        AddPaintedCircle(floor, {558, 60}, 330);
    } else if (floorColor == Look::mat) {
        AddPaintedBox(floor, {190, -40}, {420, 290}, 20);
    } else if (floorColor == Look::pool) {
        for (const float y : {40.0f, 136.0f, 232.0f})
            AddPaintedDashes(floor, y);
    } else {
        AddPaintedCircle(floor, {390, 140}, 120);
        AddPaintedCircle(floor, {390, 140}, 230);
    }
}

} // namespace TileArt
