#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/Surface.h"
#include "engine/render/text/TextBlock.h"

#include <memory>
#include <span>
#include <vector>

class GlProgram;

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
};

// One picture while it is being drawn. Every renderer and every element of the interface draws through
// this, in order: later things cover earlier ones. Things of one kind that follow each other go to the
// graphics card in one call.
//
// `place` maps the coordinates of the call to the world, or to the screen's pixels.
class Drawing {
public:
    void DrawPicture(
        const glm::mat4& place, const Rect& area, const PictureRef& picture, const Color& tint = white);
    void DrawShape(const glm::mat4& place, const Rect& area, const ShapeLook& look);
    void DrawText(const glm::mat4& place, glm::vec2 lowerLeft, const TextBlock& text, const TextPaint& paint);
    void DrawLine(const LinePiece& piece, const LineLook& look); // in the world
    // Every three indices are a triangle.
    void DrawMesh(const glm::mat4& place, std::span<const Vertex> vertices,
        std::span<const std::uint16_t> indices, const PictureRef& picture, const Color& tint = white);

    // While one of these exists, what is drawn is cut off outside of the area, or paler. They nest, but
    // of several round corners only the innermost count.
    class Clip {
    public:
        Clip(Drawing& drawing, const glm::mat4& place, const Rect& area, float cornerRadius = 0);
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
    void Begin(const Surface& surface, const glm::mat4& view);
    void BeginPixels(const Surface& surface); // places are pixels, (0, 0) at the bottom left
    void Finish();                            // now it reaches the graphics card

    int callCount() const { return callCount_; } // to the graphics card, since the last Begin

private:
    enum class Kind { Pictures, Triangles, Glyphs, Boxes, Shapes };

    // The formats in which the graphics card gets them.
    using PackedColor = std::uint32_t;
    struct PictureVertex {
        glm::vec3 position;
        glm::vec2 texturePoint;
        PackedColor color;
    };
    struct GlyphVertex {
        glm::vec3 position;
        glm::vec2 texel;
        PackedColor color;
        float growth;
    };
    struct Shape {
        glm::vec3 center;
        glm::vec3 right;
        glm::vec3 up;
        glm::vec4 box;
        glm::vec4 form;
        glm::vec4 ends;
        glm::vec4 part;
        glm::vec4 style;
        PackedColor color;
        PackedColor secondColor;
        PackedColor outlineColor;
        PackedColor gapColor;
    };

    // What goes to the graphics card in one call.
    struct Batch {
        Kind kind;
        std::shared_ptr<Texture> texture;
        std::size_t clip;
        std::size_t first;
        std::size_t count;
    };

    struct ClipArea {
        Rect pixels;                  // of the picture
        bool hasRoundCorners = false; // or is turned
        float cornerRadius = 0;
        glm::vec2 halfSize {0};
        glm::mat3 fromPixels {1}; // to the box with round corners, counted from its middle
        float pixel = 1;          // its size there
    };

    Batch& BatchFor(Kind kind, const std::shared_ptr<Texture>& texture, std::size_t first);
    PackedColor Pack(const Color& color) const;
    void DrawGlyphs(const glm::mat4& place, glm::vec2 lowerLeft, const TextBlock& text, const Color& color,
        float outline);
    void AddShape(const Shape& shape, Kind kind, const std::shared_ptr<Texture>& texture);
    glm::vec2 ToPixels(const glm::mat4& place, glm::vec2 point) const;
    Rect AreaInPixels(const glm::mat4& place, const Rect& area) const;
    bool IsClippedAway(const glm::mat4& place, const Rect& area) const;

    void DrawBatch(const Batch& batch);
    const GlProgram& ProgramFor(const Batch& batch) const;
    static void UseClip(const GlProgram& program, const ClipArea& clip);

    Surface surface_;
    glm::mat4 view_ {1};
    float opacity_ = 1;
    std::size_t clip_ = 0;
    int callCount_ = 0;

    std::vector<ClipArea> clips_;
    std::vector<Batch> batches_;
    std::vector<PictureVertex> pictures_;
    std::vector<PictureVertex> triangles_;
    std::vector<GlyphVertex> glyphs_;
    std::vector<Shape> shapes_;

    // Where each list begins in the buffer of the graphics card; the pictures are the first.
    std::size_t trianglesPlace_ = 0;
    std::size_t glyphsPlace_ = 0;
    std::size_t shapesPlace_ = 0;
};
