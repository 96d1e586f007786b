#pragma once

#include "engine/render/Color.h"
#include "engine/render/ShapeLook.h"
#include "engine/ui/Look.h"

#include <functional>
#include <string>
#include <vector>

class Drawing;

namespace Bomblin {

// The line around a shape.
struct Edge {
    float width = 0;
    Color color = Look::ink;
};

constexpr Edge inkEdge {6};

struct FigureOptions {
    float turn = 0; // degrees, clockwise
    bool isFlipped = false;
    bool isEdged = true; // not for our own drawings, which bring their edges along
    float opacity = 1;
};

// A drawing of flat shapes and figures, later ones over earlier ones: scenery, a toy, a card. Lengths are
// pixels of a 1920 x 1080 screen, with y down, as in a vector editor.
//
//     Sketch().Box({-60, -20}, {120, 40}, 20, Look::sun, inkEdge).Figure("egg", {0, -50}, 100)
class Sketch {
public:
    using Points = std::vector<glm::vec2>;

    Sketch& Box(glm::vec2 topLeft, glm::vec2 size, float cornerRadius, const Color& fill, Edge edge = {});
    Sketch& Disc(glm::vec2 center, float radius, const Color& fill, Edge edge = {});
    Sketch& Oval(glm::vec2 center, glm::vec2 radii, const Color& fill, Edge edge = {});
    Sketch& Star(glm::vec2 center, float radius, int points, float inner, const Color& fill, Edge edge = {});

    // Clockwise from the top; `share` is the part of a full circle.
    Sketch& Ring(
        glm::vec2 center, float radius, float width, const Color& color, Edge edge = {}, float share = 1);
    Sketch& Line(const Points& points, float width, const Color& color, Edge edge = {});

    // All of it must be in sight from its first corner, as in any convex one.
    Sketch& Polygon(const Points& corners, const Color& fill, Edge edge = {});

    // Fills from a line that runs from left to right down or up to a level: waves, hills, icicles.
    Sketch& Contour(const Points& line, float level, const Color& fill, Edge edge = {});

    // A picture of icons/, by its middle and its width.
    Sketch& Figure(const std::string& name, glm::vec2 center, float width, const FigureOptions& options = {});
    Sketch& Text(const std::string& text, glm::vec2 center, float size, const Color& color);

    // Another sketch with its origin there; only `turn` and `isFlipped` of the options count.
    Sketch& Add(const Sketch& other, glm::vec2 origin, const FigureOptions& options = {});

    // `transform` maps pixels, y up, to the world or the screen.
    void Draw(Drawing& drawing, const glm::mat4& transform) const;

private:
    using Stroke = std::function<void(Drawing&, const glm::mat4&)>;

    Sketch& Shape(glm::vec2 center, glm::vec2 size, ShapeLook look, Edge edge);
    Sketch& Triangles(const Points& corners, std::vector<std::uint16_t> indices, const Color& fill);

    std::vector<Stroke> strokes_;
};

// A point of a circle, at a share of a full turn clockwise from the top.
glm::vec2 OnCircle(float radius, float share);

// A line of waves with their crests at that height, all across the screen and a wave beyond each side.
Sketch::Points Waves(float crest, float wavelength, float depth, float shift = 0);

} // namespace Bomblin
