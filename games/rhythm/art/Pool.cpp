/*
 * Draws the pool as a flat sheet that looks like water seen by a tilted camera. PointAt turns a
 * lane and a time ahead into a point in camera space, and OnSheet projects that point to pixels.
 * The painters and the stations take their places from these two, so scenery agrees with whatever
 * else uses them. AddScenery stacks the parts from back to front and returns those that are to be
 * animated.
 */
#include "games/rhythm/art/Pool.h"

#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/render/Drawing.h"
#include "engine/render/Picture.h"
#include "engine/render/ShapeLook.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIImage.h"
#include "games/rhythm/art/MelodrixLook.h"

#include <cmath>

namespace Rhythm {

namespace Pool {

namespace {

constexpr float cameraHeight = 5;
constexpr float cameraToLine = 4.6f;
constexpr float cameraTilt = glm::radians(28.6f);
// Negative seconds lie past the line, on the player's side.
constexpr float nearestSeconds = -0.72f; // below the edge of the tallest screen
constexpr float farOut = 2600;           // pixels from the middle, beyond the edge of any screen

// The height at which the water ends, secondsInSight ahead. It is not the vanishing point.
float HorizonY() { return OnSheet(PointAt(0, secondsInSight)).y; }

// from and to are counted in lanes from the middle, so -1.5 to 1.5 covers three lanes. The far
// corners come first, and the two triangles share the diagonal from corner 0 to corner 2.
void PaintLanes(Drawing& drawing, const glm::mat4& transform, float from, float to, const Color& color) {
    const auto corner = [&](float across, float secondsAhead) {
        return Vertex {.position = {OnSheet(PointAt(across, secondsAhead)), 0}, .color = color};
    };
    const std::array corners {corner(from, secondsInSight), corner(to, secondsInSight),
        corner(to, nearestSeconds), corner(from, nearestSeconds)};
    static constexpr std::array<std::uint16_t, 6> triangles {0, 1, 2, 0, 2, 3};
    drawing.DrawMesh(transform, corners, triangles, {});
}

// Each float seems 5 % larger than the one behind it.
void PaintRope(Drawing& drawing, const glm::mat4& transform, float across) {
    // Size on the sheet goes with 1 / z, so dividing z by 1.05 makes the next float 5 % larger.
    constexpr float growth = 1.05f;
    constexpr float floatSize = 0.28f;
    constexpr int floatsOfOneColor = 3;
    glm::vec3 point = PointAt(across, secondsInSight);
    // Goes from far to near, so that nearer floats cover farther ones. As z shrinks by a ratio,
    // the loop ends only if the nearest point has a z above 0.
    for (int i = 0; point.z > PointAt(across, nearestSeconds).z; ++i) {
        const float size = floatSize * PixelsPerUnit(point);
        // i / 3 % 2 colours floats 0 to 2 as water, 3 to 5 white, 6 to 8 as water again.
        drawing.DrawShape(transform, Rect::FromCenter(OnSheet(point), glm::vec2(size)),
            {.kind = ShapeKind::Ellipse,
                .color = i / floatsOfOneColor % 2 ? white : MelodrixLook::water,
                .outline = size / 10,
                .outlineColor = Look::ink});
        // Turns the wanted change of z into a distance along the water. From z = 21 to 20 the
        // change is -1; divided by -0.878, the z of TowardsPlayer, that is a step of 1.14 units.
        point += TowardsPlayer() * (point.z / growth - point.z) / TowardsPlayer().z;
    }
}

void PaintWater(Drawing& drawing, const glm::mat4& transform, const Rect&) {
    const auto stripe = [&](float y, float height, const Color& color) {
        drawing.DrawShape(transform, Rect::FromCenter({0, y}, {2 * farOut, height}), {.color = color});
    };
    // Centred half its height below the horizon, so its top edge lies on it.
    stripe(HorizonY() - farOut / 2, farOut, MelodrixLook::deepWater);
    for (const float secondsAhead : {0.1f, 0.6f, 1.1f, 1.6f})
        stripe(
            OnSheet(PointAt(0, secondsAhead)).y, 0.08f * PixelsPerUnit(PointAt(0, secondsAhead)), Look::pool);
    // Has the colour of the cross stripes and is drawn over them, so they stand out only beside
    // the lanes.
    PaintLanes(drawing, transform, -1.5f, 1.5f, Look::pool);
    stripe(HorizonY(), 14, white);
}

void PaintRopesAndLine(Drawing& drawing, const glm::mat4& transform, const Rect&) {
    for (const float across : {-1.5f, -0.5f, 0.5f, 1.5f})
        PaintRope(drawing, transform, across);
    // The line is symmetric about the middle, so its width is twice the x of its right end. It
    // reaches 0.24 of a lane beyond the outer ropes.
    const glm::vec2 end = OnSheet(PointAt(1.74f, 0));
    drawing.DrawShape(transform, Rect::FromCenter({0, end.y}, {2 * end.x, 22}),
        {.cornerRadius = Look::fullRound, .outline = Look::casing, .outlineColor = Look::ink});
}

// Every third bar, so that the three groups can swell differently.
SceneObject& AddBarGroup(SceneObject& sheet, int group) {
    // The group is a single pixel on the horizon, so scaling it makes the bars grow from there.
    SceneObject& bars = AddGroup(sheet, {.place = Center({0, HorizonY()}, {1, 1}), .name = "Bars"}).object();
    AddPainting(bars, "Painting", [group](Drawing& drawing, const glm::mat4& transform, const Rect&) {
        constexpr float step = 83;
        constexpr float sunk = 30; // hides the round lower end
        // Group 0 takes bars -18, -15 and so on to 18, group 1 starts at -17 and group 2 at -16.
        // Together they fill -18 to 18 without overlap. Bars are 66 wide in steps of 83, which
        // leaves gaps of 17.
        for (int i = group - 18; i <= 18; i += 3) {
            const float height = 50 + 130 * std::abs(std::sin(float(i) * 1.9f + 1));
            drawing.DrawShape(transform, {{float(i) * step - 33, -sunk}, {float(i) * step + 33, height}},
                {.color = group == 0 ? Look::mat : Look::line, .cornerRadius = 22});
        }
    });
    return bars;
}

ShapeImage& AddStation(SceneObject& sheet, int across) {
    ShapeImage& station = AddPanel(sheet,
        {.color = Look::ink,
            .place = Center(OnSheet(PointAt(float(across), 0)), {330, 114}),
            .name = "Station"});
    station.look = {.kind = ShapeKind::Ellipse, .outline = 10, .outlineColor = white};
    if (across == 0) {
        AddSign(station, {.sign = "one", .size = 100});
    } else {
        UIImage& hand =
            AddPicture(station, {.picture = Picture("icons/raised-hand"), .place = Center({}, {90, 90})});
        // The left hand (-1) gets a scale of 1, the right one (1) gets -1 and is mirrored. The
        // middle, where this would be 0, takes the other branch.
        hand.transform().SetLocalScale({-across, 1, 1});
    }
    return station;
}

} // namespace

// A unit vector along the water's surface. z grows away from the camera, so both parts are
// negative: down and nearer.
glm::vec3 TowardsPlayer() { return {0, -std::sin(cameraTilt), -std::cos(cameraTilt)}; }

glm::vec3 PointAt(float across, float secondsAhead) {
    const glm::vec3 up {0, std::cos(cameraTilt), -std::sin(cameraTilt)};
    // From the camera, goes straight down to the water, then along it away from the player. At the
    // line in the middle lane this gives about (0, -2.19, 6.43).
    return glm::vec3(across * laneWidth, 0, 0) - cameraHeight * up
        - (cameraToLine + secondsAhead * noteSpeed) * TowardsPlayer();
}

float PixelsPerUnit(const glm::vec3& point) {
    // Half the sheet's height, 540 pixels, spans half the field of view. A point twice as far away
    // gets half the pixels per unit.
    return MelodrixLook::sheetSize.y / 2 / std::tan(glm::radians(fieldOfView / 2)) / point.z;
}

glm::vec2 OnSheet(const glm::vec3& point) { return glm::vec2(point) * PixelsPerUnit(point); }

WorldSheetOptions SheetAtLine(std::string name, int order) {
    const glm::vec3 line = PointAt(0, 0);
    // At the line's depth, one pixel of the sheet is as large as a projected pixel. An object
    // standing at that depth therefore meets its place from OnSheet.
    return {.name = std::move(name), .unitsPerPixel = 1 / PixelsPerUnit(line), .z = line.z, .order = order};
}

Scenery AddScenery(SceneObject& sheet) {
    Scenery scenery;
    // The bars come before the water, which hides the 30 pixels they reach below the horizon.
    for (int group = 0; group < 3; ++group)
        scenery.barGroups[group] = AddBarGroup(sheet, group);
    AddPainting(sheet, "Water", PaintWater);
    for (int lane = 0; lane < 3; ++lane) {
        Painting& light = AddPainting(
            sheet, "LaneLight", [lane](Drawing& drawing, const glm::mat4& transform, const Rect&) {
                // Lane 0 runs from -1.5 to -0.5, lane 2 from 0.5 to 1.5. The lights lie over the
                // water but under the ropes.
                PaintLanes(drawing, transform, float(lane) - 1.5f, float(lane) - 0.5f,
                    MelodrixLook::water.WithAlpha(0.45f));
            });
        light.object().SetActive(false);
        scenery.laneLights[lane] = light;
    }
    AddPainting(sheet, "Ropes", PaintRopesAndLine);
    for (int lane = 0; lane < 3; ++lane)
        scenery.stations[lane] = AddStation(sheet, lane - 1);

    AddPicture(sheet, {.picture = Picture("icons/duck"), .place = At({250, 560}, {130, 130})})
        .transform()
        .SetLocalScale({-1, 1, 1});
    AddPicture(sheet, {.picture = Picture("icons/duck"), .place = At({130, 610}, {84, 84})})
        .transform()
        .SetLocalScale({-1, 1, 1});
    AddPicture(sheet, {.picture = Picture("icons/lotus"), .place = At({1730, 600}, {130, 130})});
    return scenery;
}

} // namespace Pool

} // namespace Rhythm
