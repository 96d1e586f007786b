/*
 * Records drawing steps and replays them later under any transform. Each public method appends one
 * or more closures to strokes_, directly or through Shape, Line and Triangles, and returns the
 * sketch for chaining. Closures hold copies of what they need, so the arguments may go away.
 * Callers think with y down, but the renderer has y up, so each point passes through Upright
 * exactly once before it is drawn.
 */
#include "games/party/art/Sketch.h"

#include "engine/core/Rect.h"
#include "engine/render/Drawing.h"
#include "engine/render/EdgedPicture.h"
#include "engine/render/Picture.h"
#include "engine/render/text/TextBlock.h"

#include <glm/gtc/matrix_transform.hpp>

#include <cmath>
#include <memory>

namespace Bomblin {

constexpr float screenWidth = 1920;

static glm::vec2 Upright(glm::vec2 point) { return {point.x, -point.y}; }

// Read from the last factor to the first: a point is mirrored, then turned, then moved. Mirroring
// and turning thus happen around the figure's own origin. The turn is negated because a positive
// angle runs counter-clockwise when y is up.
static glm::mat4 Placement(glm::vec2 origin, const FigureOptions& options) {
    const glm::mat4 moved = glm::translate(glm::mat4(1), glm::vec3(Upright(origin), 0));
    const glm::mat4 turned = glm::rotate(moved, glm::radians(-options.turn), glm::vec3(0, 0, 1));
    return glm::scale(turned, glm::vec3(options.isFlipped ? -1 : 1, 1, 1));
}

// With y down, a share of 0 gives (0, -radius), the top, and 0.25 gives (radius, 0), the right.
glm::vec2 OnCircle(float radius, float share) {
    const float angle = glm::radians(360 * share);
    return radius * glm::vec2(std::sin(angle), -std::cos(angle));
}

Sketch::Points Waves(float crest, float wavelength, float depth, float shift) {
    constexpr int piecesOfWave = 6;
    Sketch::Points line;
    // The test for an empty line must come first, as back() needs an element. The end is checked
    // against x itself, so a shift to the left adds pieces until the right side is covered again.
    for (int piece = 0; line.empty() || line.back().x < screenWidth + wavelength; ++piece) {
        const float phase = float(piece % piecesOfWave) / piecesOfWave;
        const float x = (float(piece) / piecesOfWave - 1) * wavelength - shift;
        // Each wave is a parabola with pointed crests and a round trough: y equals crest at phase
        // 0 and crest + depth at phase 0.5, where 4 * 0.5 * 0.5 is 1.
        line.emplace_back(x, crest + 4 * depth * phase * (1 - phase));
    }
    return line;
}

// An edge straddles the border of its shape, while an outline lies outside.
Sketch& Sketch::Shape(glm::vec2 center, glm::vec2 size, ShapeLook look, Edge edge) {
    look.outline = edge.width;
    look.outlineColor = edge.color;
    // Taking one edge width off the size moves each side in by half of it. A 120 x 40 box with an
    // edge of 6 gets an area of 114 x 34, and its outline ends at 126 x 46, 3 beyond the border.
    const Rect area = Rect::FromCenter(Upright(center), size - edge.width);
    strokes_.push_back(
        [=](Drawing& drawing, const glm::mat4& transform) { drawing.DrawShape(transform, area, look); });
    return *this;
}

Sketch& Sketch::Box(glm::vec2 topLeft, glm::vec2 size, float cornerRadius, const Color& fill, Edge edge) {
    return Shape(topLeft + size / 2.f, size, {.color = fill, .cornerRadius = cornerRadius}, edge);
}

Sketch& Sketch::Disc(glm::vec2 center, float radius, const Color& fill, Edge edge) {
    return Oval(center, glm::vec2(radius), fill, edge);
}

Sketch& Sketch::Oval(glm::vec2 center, glm::vec2 radii, const Color& fill, Edge edge) {
    return Shape(center, 2.f * radii, {.kind = ShapeKind::Ellipse, .color = fill}, edge);
}

Sketch& Sketch::Star(glm::vec2 center, float radius, int points, float inner, const Color& fill, Edge edge) {
    return Shape(center, glm::vec2(2 * radius),
        {.kind = ShapeKind::Star, .color = fill, .points = points, .inner = inner}, edge);
}

Sketch& Sketch::Ring(
    glm::vec2 center, float radius, float width, const Color& color, Edge edge, float share) {
    // The edge is a wider ring underneath, drawn first. It passes no edge of its own, which ends
    // the recursion.
    if (edge.width > 0)
        Ring(center, radius, width + 2 * edge.width, edge.color, {}, share);
    // The radius runs to the middle of the band: a radius of 100 and a width of 10 make a shape
    // 210 across.
    return Shape(center, glm::vec2(2 * radius + width),
        {.kind = ShapeKind::Arc, .color = color, .thickness = width, .length = share}, {});
}

Sketch& Sketch::Line(const Points& points, float width, const Color& color, Edge edge) {
    // As in Ring, the edge is a wider line below, so it shows by its full width on both sides.
    if (edge.width > 0)
        Line(points, width + 2 * edge.width, edge.color);
    strokes_.push_back([=](Drawing& drawing, const glm::mat4& transform) {
        // The ends are transformed here, so the width must be scaled by hand, by the length of the
        // transformed x axis. At 0.01 units per pixel a width of 7 becomes 0.07. This presumes the
        // same scale in x and y.
        const float shownWidth = width * glm::length(glm::vec3(transform[0]));
        // Fewer than two points draw nothing.
        for (std::size_t i = 1; i < points.size(); ++i)
            drawing.DrawLine({.start = transform * glm::vec4(Upright(points[i - 1]), 0, 1),
                                 .end = transform * glm::vec4(Upright(points[i]), 0, 1),
                                 .startWidth = shownWidth,
                                 .endWidth = shownWidth,
                                 .startColor = color,
                                 .endColor = color},
                {});
    });
    return *this;
}

Sketch& Sketch::Triangles(const Points& corners, std::vector<std::uint16_t> indices, const Color& fill) {
    std::vector<Vertex> vertices;
    for (const glm::vec2 corner : corners)
        vertices.push_back({.position = {Upright(corner), 0}, .color = fill});
    strokes_.push_back([=](Drawing& drawing, const glm::mat4& transform) {
        drawing.DrawMesh(transform, vertices, indices, {});
    });
    return *this;
}

// A triangle fan.
Sketch& Sketch::Polygon(const Points& corners, const Color& fill, Edge edge) {
    // Four corners give the triangles 0 1 2 and 0 2 3, and fewer than three give none. The indices
    // have 16 bits, so there can be at most 65535 corners.
    std::vector<std::uint16_t> indices;
    for (std::uint16_t corner = 2; corner < corners.size(); ++corner)
        indices.insert(indices.end(), {0, std::uint16_t(corner - 1), corner});
    Triangles(corners, indices, fill);
    if (edge.width == 0)
        return *this;

    // Line leaves its ends open, so the first corner is repeated to close the border. An edge
    // therefore needs at least one corner.
    Points border = corners;
    border.push_back(corners.front());
    return Line(border, edge.width, edge.color);
}

// A triangle strip.
Sketch& Sketch::Contour(const Points& line, float level, const Color& fill, Edge edge) {
    // Each point is paired with the one straight above or below it at the level, so even indices
    // lie on the line and odd ones on the level.
    Points corners;
    for (const glm::vec2 point : line)
        corners.insert(corners.end(), {point, {point.x, level}});
    std::vector<std::uint16_t> indices;
    // Each corner from the third on forms a triangle with the two before it: 3 points make 6
    // corners and 4 triangles.
    for (std::uint16_t corner = 2; corner < corners.size(); ++corner)
        indices.insert(indices.end(), {std::uint16_t(corner - 2), std::uint16_t(corner - 1), corner});
    Triangles(corners, indices, fill);
    // Only the line itself gets the edge, not the sides or the level.
    return edge.width > 0 ? Line(line, edge.width, edge.color) : *this;
}

Sketch& Sketch::Figure(const std::string& name, glm::vec2 center, float width, const FigureOptions& options) {
    const std::string fileName = "icons/" + name;
    const EdgedPicture figure = options.isEdged ? WithEdge(fileName, width, Look::casing, Look::ink)
                                                : EdgedPicture {Picture(fileName), width};
    const glm::vec2 size = figure.picture.size();
    // Scales the height along with the width: a picture of 200 x 100 shown 50 wide is 25 high. The
    // area is centred on the origin, so the placement turns and flips it around its middle.
    const Rect area = Rect::FromCenter({0, 0}, size * (figure.width / size.x));
    const glm::mat4 placement = Placement(center, options);
    strokes_.push_back([=](Drawing& drawing, const glm::mat4& transform) {
        // A named local, so that it lives until the picture has been drawn.
        const Drawing::Opacity opacity(drawing, options.opacity);
        drawing.DrawPicture(transform * placement, area, figure.picture);
    });
    return *this;
}

Sketch& Sketch::Text(const std::string& text, glm::vec2 center, float size, const Color& color) {
    // Set up once and shared, so copies of the sketch and repeated draws use the same block.
    const auto block = std::make_shared<TextBlock>();
    block->Set(text, {.size = size});
    strokes_.push_back([=](Drawing& drawing, const glm::mat4& transform) {
        drawing.DrawText(transform, Upright(center) - block->size() / 2.f, *block, {.color = color});
    });
    return *this;
}

Sketch& Sketch::Add(const Sketch& other, glm::vec2 origin, const FigureOptions& options) {
    const glm::mat4 placement = Placement(origin, options);
    // Copies the whole other sketch, so it may be a temporary, and later additions to it don't
    // show up here. Its placement is applied before the outer transform, which lets sketches nest
    // to any depth.
    strokes_.push_back(
        [=](Drawing& drawing, const glm::mat4& transform) { other.Draw(drawing, transform * placement); });
    return *this;
}

// Leaves the strokes as they are, so a sketch can be drawn again with another transform.
void Sketch::Draw(Drawing& drawing, const glm::mat4& transform) const {
    for (const Stroke& stroke : strokes_)
        stroke(drawing, transform);
}

} // namespace Bomblin
