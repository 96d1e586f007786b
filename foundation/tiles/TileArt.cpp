/*
 * Offers the pictures and shapes that tile art is made of, and draws from them a hit target and
 * the lines of the floors. Figures and stickers go through AddTurned, discs, rings, strokes and
 * painted lines through AddShape. Both place a thing by its middle with At and let it take no
 * input, so that presses reach the tile.
 */
#include "foundation/tiles/TileArt.h"

#include "engine/render/EdgedPicture.h"

#include <glm/gtc/constants.hpp>

namespace TileArt {

// ---- What the drawings are made of -------------------------------------------------------------------

static Place At(glm::vec2 center, glm::vec2 size) {
    // The layout counts upwards and the drawings count downwards from the upper left corner, so y
    // changes its sign: a middle at {558, 60} gets the position {558, -60}.
    return {.anchorMin = {0, 1}, .anchorMax = {0, 1}, .position = {center.x, -center.y}, .size = size};
}

static UIImage& AddTurned(ElementParent art, const std::string& name, const PictureRef& picture,
    glm::vec2 center, float width, float turn) {
    UIImage& image =
        AddPicture(art, {.picture = picture, .place = At(center, glm::vec2(width)), .name = name});
    image.takesInput = false;
    // Drawings give clockwise degrees, while the engine's angle runs the other way.
    image.transform().SetLocalAngle(-turn);
    return image;
}

UIImage& AddFigure(ElementParent art, const std::string& name, glm::vec2 center, float width, float turn) {
    return AddTurned(art, name, Picture("icons/" + name), center, width, turn);
}

UIImage& AddSticker(ElementParent art, const std::string& name, glm::vec2 center, float width, float turn) {
    const EdgedPicture sticker = WithEdge("icons/" + name, width, Look::casing, Look::ink);
    // The edged picture brings a width of its own, which is used instead of the one asked for.
    return AddTurned(art, name, sticker.picture, center, sticker.width, turn);
}

ShapeImage& AddShape(
    ElementParent art, glm::vec2 center, glm::vec2 size, const Color& color, const ShapeLook& look) {
    ShapeImage& shape = AddPanel(art, {.color = color, .place = At(center, size), .name = "Shape"});
    shape.look = look;
    shape.takesInput = false;
    return shape;
}

void AddDisc(ElementParent art, glm::vec2 center, float radius, const Color& color) {
    AddShape(art, center, glm::vec2(2 * radius), color, {.kind = ShapeKind::Ellipse});
}

void AddRing(
    ElementParent art, glm::vec2 center, float radius, float width, const Color& color, float length) {
    // Half the line lies outside the radius on each side: radius 108 and width 18 make a shape of
    // 234.
    AddShape(art, center, glm::vec2(2 * radius + width), color,
        {.kind = ShapeKind::Arc, .thickness = width, .length = length});
}

void AddStroke(ElementParent art, glm::vec2 from, glm::vec2 to, float width, const Color& color) {
    const glm::vec2 way = to - from;
    // The round ends reach half a width past both points: 100 long and 20 wide makes 120 by 20.
    // The angle takes y with its sign changed, so a stroke to the lower right gets -45 degrees.
    // Two equal points give a dot.
    AddShape(
        art, (from + to) / 2.0f, {glm::length(way) + width, width}, color, {.cornerRadius = Look::fullRound})
        .transform()
        .SetLocalAngle(glm::degrees(std::atan2(-way.y, way.x)));
}

void HitTarget(ElementParent art, glm::vec2 center) {
    constexpr int rayCount = 12;
    AddDisc(art, center, 84, white.WithAlpha(0.22f));
    for (int i = 0; i < rayCount; ++i) {
        const float angle = glm::two_pi<float>() * float(i) / rayCount;
        // The first ray points straight up and the others follow clockwise, 30 degrees apart, long
        // and short in turn.
        const glm::vec2 direction(std::sin(angle), -std::cos(angle));
        const bool isLong = i % 2 == 0;
        AddStroke(art, center + 116.0f * direction, center + (isLong ? 186.0f : 156.0f) * direction,
            isLong ? 20 : 14, isLong ? Look::sun : white);
    }
    // Drawn after the rays, because they start at 116 and this disc of 123 covers their inner
    // ends.
    AddDisc(art, center, 123, Look::ink);
    AddRing(art, center, 108, 18, white, 0.8f);
    AddDisc(art, center, Look::targetSize / 2, Look::sun);
    AddRing(art, center, 58, 12, white);
    AddDisc(art, center, 26, Look::ink);
}

// ---- The floors --------------------------------------------------------------------------------------

static constexpr Color paint = white.WithAlpha(Look::courtLineOpacity);

static void AddPaintedCircle(ElementParent floor, glm::vec2 center, float radius) {
    AddRing(floor, center, radius, Look::courtLineWidth, paint);
}

static void AddPaintedBox(ElementParent floor, glm::vec2 upperLeft, glm::vec2 size, float cornerRadius) {
    // Taking off one line width puts the middle of the line on the edge of the size asked for, as
    // with the rings.
    const glm::vec2 inner = size - Look::courtLineWidth; // the outline lies outside
    AddShape(floor, upperLeft + size / 2.0f, inner, transparent,
        {.cornerRadius = cornerRadius, .outline = Look::courtLineWidth, .outlineColor = paint});
}

static void AddPaintedDashes(ElementParent floor, float y) {
    constexpr float dash = 46, gap = 26;
    // Dashes begin at -10, 62, 134 and so on, 72 apart, so the row runs over both sides of the
    // tile.
    for (float x = -10; x < TileArt::size.x + gap; x += dash + gap)
        AddShape(floor, {x + dash / 2, y}, {dash, Look::courtLineWidth}, paint, {});
}

void FloorLines(ElementParent floor, const Color& floorColor) {
    if (floorColor == Look::clay) {
        // Reaches past the tile above and on the right, so only its left and lower lines are seen.
        AddPaintedBox(floor, {300, -100}, {500, 336}, 0);
    } else if (floorColor == Look::grass) {
        // The middle lies on the right edge of the tile, so only left halves are seen.
        AddPaintedCircle(floor, {558, 60}, 190);
        AddPaintedCircle(floor, {558, 60}, 330);
    } else if (floorColor == Look::mat) {
        AddPaintedBox(floor, {190, -40}, {420, 290}, 20);
    } else if (floorColor == Look::pool) {
        for (const float y : {40.0f, 136.0f, 232.0f})
            AddPaintedDashes(floor, y);
    } else {
        // Any other colour gets these two circles.
        AddPaintedCircle(floor, {390, 140}, 120);
        AddPaintedCircle(floor, {390, 140}, 230);
    }
}

} // namespace TileArt
