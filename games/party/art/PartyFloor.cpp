/*
 * Draws the background of the party's menus and the garland above them, both as sketches. The
 * floor is a plain panel with an image of four rings on it, and the garland is one half drawn
 * twice, side by side.
 */
#include "games/party/art/PartyFloor.h"

#include "engine/motion/Mix.h"
#include "engine/render/Color.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/SketchImage.h"

#include <array>

namespace Bomblin {

SceneObject& AddPartyFloor(ElementParent parent) {
    ShapeImage& floor = AddPanel(parent, {.color = Look::magenta, .cornerRadius = 0, .name = "Floor"});

    // Short lines, since a ring costs as many pixels as the square around it.
    constexpr int pieces = 96;
    const Color paint = Mix(Look::magenta, white, Look::courtLineOpacity);
    Sketch rings;
    // The largest ring shows only near the corners, as 1050 exceeds half the screen's width of
    // 960.
    for (const float radius : {300.f, 550.f, 800.f, 1050.f}) {
        // The last point, at a share of 1, repeats the first and so closes the ring.
        Sketch::Points circle;
        for (int i = 0; i <= pieces; ++i)
            circle.push_back(OnCircle(radius, float(i) / pieces));
        rings.Line(circle, Look::boxLineWidth, paint);
    }
    AddSketchImage(floor, rings, Center({0, -20}));
    return floor.object();
}

Sketch Bunting() {
    constexpr std::array colors {Look::sun, white, Look::mat, PartyColors::water};
    constexpr int pennantCount = 8;
    constexpr float width = 960;
    // A parabola that sags as y grows downwards: -10 at both ends and 220 / 4 - 10 = 45 in the
    // middle.
    const auto onString = [](float way) { return glm::vec2(width * way, 220 * way * (1 - way) - 10); };

    Sketch::Points string;
    // Sixteen pieces for eight pennants, so that each pennant, at an odd sixteenth of the way,
    // hangs exactly on a corner of the drawn string.
    for (int i = 0; i <= 2 * pennantCount; ++i)
        string.push_back(onString(float(i) / (2 * pennantCount)));
    Sketch garland;
    garland.Line(string, 7, Look::ink);
    for (int i = 0; i < pennantCount; ++i) {
        const float way = (float(i) + 0.5f) / pennantCount;
        const Sketch pennant =
            Sketch().Polygon({{-42, 0}, {42, 0}, {0, 80}}, colors[i % colors.size()], inkEdge);
        // Follows the slope of the string, which at its left end is 220 / 960, or about 13
        // degrees. It falls to 0 in the middle and is mirrored beyond.
        garland.Add(pennant, onString(way), {.turn = 13 * (1 - 2 * way)});
    }
    return Sketch().Add(garland, {-width, 0}).Add(garland, {0, 0});
}

} // namespace Bomblin
