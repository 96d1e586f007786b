#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/Surface.h"
#include "engine/render/Viewer.h"
#include "engine/render/text/TextBlock.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

enum class BatchKind;
struct DrawLists;
struct ShapeInstance;

struct Vertex {
    glm::vec3 position {0};
    glm::vec2 texturePoint {0}; // (0, 0) is the picture's top left corner
    Color color;
};

// A straight piece of a line, with round ends.
struct LinePiece {
    glm::vec3 start {0};
    glm::vec3 end {0};
    float startWidth = 0;
    float endWidth = 0;
    Color startColor;
    Color endColor;
    // Where another piece follows, both end at the line that halves the corner. These point from there into
    // the piece; 0 at the ends of the line.
    glm::vec3 startCut {0};
    glm::vec3 endCut {0};
};

struct LineLook {
    float casing = 0; // width of an edge all around
    Color casingColor = black;
    PictureRef picture;
    float pictureStart = 0; // which part of the picture's width lies along the piece; it repeats
    float pictureEnd = 1;
    std::optional<glm::vec3>
        away; // the line is a flat ribbon across this direction; none: it faces the viewer
};

// One picture while it is being drawn. Every renderer and every element of the interface draws through
// this, in order: later things cover earlier ones. Things of one kind that follow each other go to the
// graphics card in one call.
//
// `transform` maps the coordinates of the call to the world, or to the screen's pixels.
class Drawing {
public:
    Drawing();
    ~Drawing();

    void DrawPicture(
        const glm::mat4& transform, const Rect& area, const PictureRef& picture, const Color& tint = white);
    void DrawShape(const glm::mat4& transform, const Rect& area, const ShapeLook& look);
    void DrawText(
        const glm::mat4& transform, glm::vec2 lowerLeft, const TextBlock& text, const TextPaint& paint);
    void DrawLine(const LinePiece& piece, const LineLook& look); // in the world
    // Every three indices are a triangle.
    void DrawMesh(const glm::mat4& transform, std::span<const Vertex> vertices,
        std::span<const std::uint16_t> indices, const PictureRef& picture, const Color& tint = white);

    const Viewer& viewer() const { return viewer_; }
    bool IsInView(const glm::vec3& center, float radius) const; // frustum culling, for what is dear to draw

    // Of what is drawn from now on. Every renderer begins with its own.
    void SetBlending(Blending blending) { blending_ = blending; }

    // While one of these exists, what is drawn is cut off outside of the area, or paler. They nest, but
    // of several round corners only the innermost count.
    class Clip {
    public:
        Clip(Drawing& drawing, const glm::mat4& transform, const Rect& area, float cornerRadius = 0);
        ~Clip();
        Clip(const Clip&) = delete;

    private:
        Drawing& drawing_;
        std::size_t previous_;
    };

    class Opacity {
    public:
        Opacity(Drawing& drawing, float opacity);
        ~Opacity();
        Opacity(const Opacity&) = delete;

    private:
        Drawing& drawing_;
        float previous_;
    };

    // For whoever owns the picture.
    void Begin(const Surface& surface, const glm::mat4& view, const Viewer& viewer = {});
    void BeginPixels(const Surface& surface); // positions are pixels, (0, 0) at the bottom left
    void Finish();                            // now it reaches the graphics card

    int callCount() const { return callCount_; } // to the graphics card, since the last Begin

private:
    // The texture is none for glyphs and for plain shapes.
    void AddToBatch(
        BatchKind kind, const std::shared_ptr<Texture>& texture, std::size_t first, std::size_t count);
    std::uint32_t Pack(const Color& color) const;
    void DrawGlyphs(const glm::mat4& transform, glm::vec2 lowerLeft, const TextBlock& text,
        const Color& color, float outline);
    void AddShape(const ShapeInstance& shape, BatchKind kind, const std::shared_ptr<Texture>& texture);
    glm::vec2 ToPixels(const glm::mat4& transform, glm::vec2 point) const;
    Rect AreaInPixels(const glm::mat4& transform, const Rect& area) const;
    bool IsClippedAway(const glm::mat4& transform, const Rect& area) const;

    Surface surface_;
    glm::mat4 view_ {1};
    Viewer viewer_;
    Blending blending_ = Blending::Normal;
    float opacity_ = 1;
    std::size_t clip_ = 0;
    int callCount_ = 0;
    std::unique_ptr<DrawLists> lists_;
};
