/*
 * Draws platforms from inked shapes, from back to front. The ledge and bar tiles cut bands out of
 * a cell and let DrawJoined link them to the left neighbour, so a seam is drawn by the cell on its
 * right. PlankRenderer places its planks by strain and fall, which are set from outside.
 */
#include "games/jump/bunnyhop/art/PlatformArt.h"

#include "engine/core/Time.h"
#include "engine/render/Color.h"
#include "engine/render/ShapeLook.h"
#include "engine/ui/Look.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"

#include <glm/gtc/matrix_transform.hpp>

#include <cmath>

namespace BunnyHop {

namespace {

constexpr float edge = 0.01f; // of ink

ShapeLook Inked(const Color& color, float cornerRadius) {
    return {.color = color, .cornerRadius = cornerRadius, .outline = edge, .outlineColor = Look::ink};
}

// One layer of a platform. A cell joins its left neighbour by a band from middle to middle, which covers the
// round ends of both. A later layer must overlap the one before by more than that does.
void DrawJoined(Drawing& drawing, const glm::mat4& transform, const Rect& area, const Color& color,
    float cornerRadius, TileNeighbours neighbours, float overlap = edge) {
    // A cell with neighbours on both sides needs no shape of its own: its band covers its left
    // half, and the right neighbour's band the other.
    if (!neighbours.left || !neighbours.right)
        drawing.DrawShape(transform, area, Inked(color, cornerRadius));
    if (!neighbours.left)
        return;
    const float right = area.center().x;
    const float left = right - columnWidth;
    drawing.DrawShape(transform, {{left - overlap, area.min.y - edge}, {right + overlap, area.max.y + edge}},
        {.color = Look::ink});
    // Lower than the ink by 0.01 above and below but wider at the sides, so the outline shows
    // along the row and not across it.
    drawing.DrawShape(transform, {{left - overlap - edge, area.min.y}, {right + overlap + edge, area.max.y}},
        {.color = color});
}

// A band of a cell, by its distances from the upper edge and from the sides.
Rect Band(const Rect& cell, float top, float bottom, float inset) {
    return {{cell.min.x + inset, cell.max.y - bottom}, {cell.max.x - inset, cell.max.y - top}};
}

} // namespace

void DrawLedgeTile(const ThemeColors& colors, Drawing& drawing, const glm::mat4& transform, const Rect& cell,
    TileNeighbours neighbours) {
    constexpr float pebbleSize = 0.022f;
    DrawJoined(drawing, transform, Band(cell, 0.02f, 0.14f, 0.015f), colors.earth, 0.055f, neighbours);
    // The earth's band ends 0.02 beyond the middles and may have covered the neighbour's cap
    // there. The cap's ink reaches 0.03 and its colour 0.04, which hides that end.
    DrawJoined(
        drawing, transform, Band(cell, 0.005f, 0.07f, 0.004f), colors.cap, 0.033f, neighbours, 3 * edge);
    // The band has painted over the right half of the left neighbour, so its pebbles at -3 (its
    // middle) and -2 are drawn again.
    for (int third = neighbours.left ? -3 : -1; third <= 1; ++third) {
        const glm::vec2 pebble(cell.center().x + float(third) * columnWidth / 3, cell.max.y - 0.105f);
        drawing.DrawShape(transform, Rect::FromCenter(pebble, glm::vec2(pebbleSize)),
            {.color = Mix(colors.earth, Look::ink, 0.2f), .cornerRadius = pebbleSize});
    }
}

void DrawBarTile(Drawing& drawing, const glm::mat4& transform, const Rect& cell, TileNeighbours neighbours) {
    const Rect bar = Band(cell, 0.005f, 0.1f, 0);
    DrawJoined(drawing, transform, bar, Look::pool, bar.height() / 2, neighbours);
}

void DrawBlockTile(Drawing& drawing, const glm::mat4& transform, const Rect& cell, TileNeighbours) {
    drawing.DrawShape(transform, cell.Grown(-edge), Inked(Color::Hex(0x8C84A8), 0.033f));
    drawing.DrawShape(
        transform, Band(cell, 0.032f, 0.07f, 0.042f), {.color = Color::Hex(0xB9B3D6), .cornerRadius = 0.02f});
}

void PlankRenderer::Draw(Drawing& drawing) {
    constexpr glm::vec2 size(0.092f, 0.085f);
    constexpr float spacing = 0.104f, rattleRate = 45, fallDepth = 0.5f;
    if (fall >= 1)
        return;

    Color color = white;
    // A label that matches none of these ids leaves the planks white.
    for (const ThemeId id : {ThemeId::Basic, ThemeId::Jungle, ThemeId::Snow})
        if (ThemeIdMethods::StringValue(id) == label)
            color = ThemeOf(id)->fragilePlatformRuleTile->color;

    const Drawing::Opacity fading(drawing, 1 - fall * fall);
    // The middle plank comes last and lies over the outlines of the others: with its ink a plank
    // is 0.112 wide, but they are 0.104 apart.
    for (const float side : {-1.0f, 1.0f, 0.0f}) {
        const float rattle = strain * float(std::sin(Now().gameSeconds() * rattleRate + 2 * side));
        // At rest the middle is at -0.0525, which puts the inked upper edge at the origin.
        const glm::vec3 middle(
            side * spacing * (1 + fall), -size.y / 2 - edge + 0.008f * rattle - fallDepth * fall * fall, 0);
        const float degrees = side * (7 - 90 * fall) + 10 * rattle;
        const glm::mat4 plank =
            glm::rotate(glm::translate(transform().worldMatrix(), middle), glm::radians(degrees), {0, 0, 1});
        drawing.DrawShape(plank, Rect::FromCenter({0, 0}, size), Inked(color, 0.02f));
    }
}

} // namespace BunnyHop
