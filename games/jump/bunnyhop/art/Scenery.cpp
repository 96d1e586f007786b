/*
 * Paints sky, clouds, hills and soil to fill whatever part is visible. LevelBackground takes that
 * part from the main camera and moves clouds and hills at their own speeds; SceneryImage takes it
 * from its rectangle and draws either the hills or the sky with clouds. Both hand a SceneryLayer
 * to the same functions, which work in its pixels; the soil alone is drawn straight in world
 * units.
 */
#include "games/jump/bunnyhop/art/Scenery.h"

#include "engine/core/Rect.h"
#include "engine/render/Camera.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/ShapeLook.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <cmath>
#include <vector>

namespace BunnyHop {

namespace {

// A layer of the scenery is measured in pixels of a screen of 1920 x 1080, y up, and repeats beyond it.
// `view` is the part that is seen.
struct SceneryLayer {
    Drawing& drawing;
    glm::mat4 transform;
    Rect view;
};

struct Placed {
    glm::vec2 middle;
    float size;
};

constexpr glm::vec2 period(1920, 1080);
using Look::pixelsPerUnit;

// The starts of all periods that reach into a range.
std::vector<float> Repeats(float from, float to, float length) {
    // Rounding down keeps the period that has begun before the range, also for negative values:
    // from -500 to 1500 with a length of 1920 gives -1920 and 0.
    std::vector<float> starts;
    for (float start = std::floor(from / length) * length; start < to; start += length)
        starts.push_back(start);
    return starts;
}

void DrawSky(const SceneryLayer& layer, const ThemeColors& colors) {
    layer.drawing.DrawShape(
        layer.transform, layer.view.Grown(2), {.color = colors.skyFoot, .secondColor = colors.skyTop});
}

// The whole cloud takes the sky's colour at the height of its middle. That may lie outside the
// view while an edge still shows, hence the clamp.
void DrawCloud(const SceneryLayer& layer, const ThemeColors& colors, glm::vec2 middle, float scale) {
    // Opaque, in the colour that it would have over the sky: its three parts overlap.
    const float height = std::clamp((middle.y - layer.view.min.y) / layer.view.height(), 0.0f, 1.0f);
    const ShapeLook look {.color = Mix(Mix(colors.skyFoot, colors.skyTop, height), white, 0.7f),
        .cornerRadius = Look::fullRound};
    for (const auto& [offset, size] : {std::pair<glm::vec2, glm::vec2> {{0, -25}, {260, 70}},
             {{-44, 14}, {108, 108}}, {{36, 26}, {136, 136}}})
        layer.drawing.DrawShape(
            layer.transform, Rect::FromCenter(middle + offset * scale, size * scale), look);
}

void DrawClouds(const SceneryLayer& layer, const ThemeColors& colors) {
    // A cloud must lie within 0 to 1920 across, as periods that don't reach into the view are
    // skipped together with whatever sticks out of them.
    static constexpr Placed clouds[] {{{330, 680}, 1.2f}, {{1560, 780}, 0.9f}, {{760, 980}, 0.6f}};
    static constexpr Placed lowCloud {{1180, 260}, 0.8f}; // but not before the hills
    for (const float left : Repeats(layer.view.min.x, layer.view.max.x, period.x))
        for (const float bottom : Repeats(std::max(0.0f, layer.view.min.y), layer.view.max.y, period.y)) {
            for (const Placed& cloud : clouds)
                DrawCloud(layer, colors, cloud.middle + glm::vec2(left, bottom), cloud.size);
            if (bottom > 0)
                DrawCloud(layer, colors, lowCloud.middle + glm::vec2(left, bottom), lowCloud.size);
        }
}

// A row of ellipses over a solid foot. Neighbours overlap, as they are 2 radii wide and 1.3 apart.
// For a top of 320 and a radius of 300 they are 390 apart, the peaks lie between 250 and 320, and
// the solid part ends at 140, below the points where neighbours cross.
void DrawRidge(const SceneryLayer& layer, float top, float radius, const Color& color) {
    if (top < layer.view.min.y)
        return;
    const float spacing = 1.3f * radius;
    const glm::vec2 size(2 * radius, 1.6f * radius);
    const float foot = top - 0.6f * radius;
    {
        // Reaches 2 pixels below the foot, so that no seam shows between the hills and the solid
        // part.
        const Drawing::Clip aboveTheFoot(
            layer.drawing, layer.transform, {{layer.view.min.x, foot - 2}, layer.view.max});
        for (const float x : Repeats(layer.view.min.x - radius, layer.view.max.x + radius, spacing)) {
            // x is a multiple of the spacing, so a hill keeps its dip, from 0 to 70, wherever the
            // view moves.
            const float dip = 35 + 35 * std::sin(2.4f * x / spacing);
            layer.drawing.DrawShape(layer.transform, Rect::FromCenter({x, top - dip - size.y / 2}, size),
                {.kind = ShapeKind::Ellipse, .color = color});
        }
    }
    if (foot > layer.view.min.y)
        layer.drawing.DrawShape(
            layer.transform, {layer.view.min - 2.0f, {layer.view.max.x + 2, foot}}, {.color = color});
}

void DrawHills(const SceneryLayer& layer, const ThemeColors& colors) {
    static constexpr Placed trees[] {
        {{120, 230}, 230}, {{520, 150}, 170}, {{780, 160}, 190}, {{1380, 180}, 200}, {{1640, 190}, 240}};
    DrawRidge(layer, 320, 300, colors.farHills);
    const PictureRef picture = Picture("icons/" + colors.tree);
    for (const float left : Repeats(layer.view.min.x, layer.view.max.x, period.x))
        for (const Placed& tree : trees)
            layer.drawing.DrawPicture(layer.transform,
                Rect::FromCenter(tree.middle + glm::vec2(left, 0), glm::vec2(tree.size)), picture,
                white.WithAlpha(0.55f));
    // Comes after the trees and so covers what stands behind it.
    DrawRidge(layer, 130, 260, colors.nearHills);
}

// The layer whose point (0, 0) is at a place of the world.
SceneryLayer LayerAt(Drawing& drawing, glm::vec2 origin, const Rect& visible) {
    // Pixels become world units here, and the view below goes the opposite way; both need the same
    // origin.
    const glm::mat4 toWorld =
        glm::scale(glm::translate(glm::mat4(1), glm::vec3(origin, 0)), glm::vec3(1 / pixelsPerUnit));
    return {
        drawing, toWorld, {(visible.min - origin) * pixelsPerUnit, (visible.max - origin) * pixelsPerUnit}};
}

// What tall screens show below the ground: it gets darker, with a stone here and there.
void DrawSoil(Drawing& drawing, const Rect& visible, float top, const Color& earth) {
    constexpr float depth = 2.4f, spacing = 0.55f;
    const Color deepest = Mix(earth, Look::ink, 0.45f);
    // The gradient is at least 2.4 deep: with the top at 0 and the view ending at -1, just its
    // lighter upper part shows.
    const float bottom = std::min(visible.min.y, top - depth) - 0.01f;
    const glm::mat4 world(1);
    drawing.DrawShape(world, {{visible.min.x - 0.01f, bottom}, {visible.max.x + 0.01f, top}},
        {.color = deepest, .secondColor = earth});
    for (int row = 1; top - float(row) * spacing / 2 > visible.min.y; ++row)
        for (const float x : Repeats(visible.min.x, visible.max.x, spacing)) {
            // Made from the world position and the row, so the stones look scattered but stay put
            // when the camera moves.
            const float number = x / spacing + 1.7f * float(row);
            const glm::vec2 middle(x + 0.2f * std::sin(7 * number),
                top - (float(row) + 0.3f * std::sin(5 * number)) * spacing / 2);
            const glm::vec2 size = glm::vec2(0.09f, 0.06f) * (1 + 0.4f * std::sin(3 * number));
            drawing.DrawShape(world, Rect::FromCenter(middle, size),
                {.color = Look::ink.WithAlpha(0.14f), .cornerRadius = size.y / 2});
        }
}

} // namespace

LevelBackground::LevelBackground() { order = backgroundOrder; }

void LevelBackground::Draw(Drawing& drawing) {
    constexpr float hillSpeed = 0.15f, cloudSpeed = 0.4f; // of the climb
    constexpr float left = -period.x / 2 / pixelsPerUnit;
    const Rect visible = Camera::Main()->visibleArea();
    const float climb = visible.center().y - 1;

    // A layer rises by the part of the climb that it doesn't scroll: when the camera climbs 1, the
    // clouds rise 0.6 and sink 0.4 on the screen, the hills 0.85 and 0.15.
    const SceneryLayer clouds = LayerAt(drawing, {left, climb * (1 - cloudSpeed)}, visible);
    DrawSky(clouds, colors);
    DrawClouds(clouds, colors);
    DrawHills(LayerAt(drawing, {left, groundHeight + climb * (1 - hillSpeed)}, visible), colors);

    const float soil = transform().position().y + groundHeight - 0.1f;
    if (soil > visible.min.y)
        DrawSoil(drawing, visible, soil, colors.earth);
}

void SceneryImage::Draw(Drawing& drawing, const glm::mat4& transform) {
    const Rect area = rectangle().localArea();
    // The lower left corner becomes the layer's (0, 0), and one unit of the rectangle counts as
    // one pixel.
    const SceneryLayer seen {
        drawing, glm::translate(transform, glm::vec3(area.min, 0)), Rect::FromSize({0, 0}, area.size())};
    if (layer == Layer::Hills) {
        DrawHills(seen, colors);
        return;
    }
    DrawSky(seen, colors);
    DrawClouds(seen, colors);
}

} // namespace BunnyHop
