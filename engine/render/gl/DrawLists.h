#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Picture.h"
#include "engine/render/Surface.h"

#include <array>
#include <memory>
#include <vector>

// What a Drawing has collected, in the formats of the graphics card. The order of the fields is that of the
// vertex attributes in Shaders.cpp.

using PackedColor = std::uint32_t; // RGBA bytes with premultiplied alpha

struct PictureVertex {
    glm::vec3 position;
    glm::vec2 texturePoint;
    PackedColor color;
};

struct GlyphVertex {
    glm::vec3 position;
    glm::vec2 texel;
    PackedColor color;
    float growth; // beyond the glyph's edge, in texels
};

// Which signed distance function the shader takes. It gets these numbers as defines.
enum class ShapeFunction { Box, Ellipse, Arc, Star, Line };

// The parameters of each of these functions.
union ShapeForm {
    struct Box {
        float cornerRadius;
    };
    struct Arc {
        glm::vec2 middleDirection;
        glm::vec2 endDirection; // as seen from its middle
        float halfThickness;
    };
    struct Star {
        float halfPointAngle;
        float notchRadius;
        float pointRadius;
        float cornerRadius;
    };
    struct Line {
        float halfLength;
        float startRadius;
        float endRadius;
        float padding;
        glm::vec2 startCut;
        glm::vec2 endCut;
    };

    float attributes[8] = {};
    Box box;
    Arc arc;
    Star star;
    Line line;
};

// One instance of a quad, on which the shader evaluates a signed distance function.
struct ShapeInstance {
    glm::vec3 center {0};
    glm::vec3 right {0}; // one unit of the shape
    glm::vec3 up {0};

    glm::vec2 halfSize {0};
    float margin = 0;   // how far the quad goes on beyond that
    float softness = 0; // above 0 it is a shadow

    ShapeForm form;

    glm::vec2 pictureTopLeft {0};
    glm::vec2 pictureBottomRight {1};

    float function = 0; // a ShapeFunction
    float isGradientSideways = 0;
    float outlineWidth = 0;
    float outlineGap = 0;

    // Of the quad, only what lies in here is drawn. Counted from the middle.
    glm::vec2 partMin {-everything};
    glm::vec2 partMax {everything};

    PackedColor color = 0;
    PackedColor secondColor = 0;
    PackedColor outlineColor = 0;
    PackedColor gapColor = 0;

    static constexpr float everything = 1e9f;
};

// A software renderer works out every branch of a shader for every pixel. So the dear functions have programs
// of their own.
enum class BatchKind {
    Pictures,
    OpaquePictures, // hide what is behind them, so they need no blending
    Triangles,
    Glyphs,
    Boxes,
    Rounds, // ellipses and lines, and boxes between them
    Arcs,
    Stars,
};

// One draw call.
struct Batch {
    BatchKind kind;
    std::shared_ptr<Texture> texture;
    std::size_t clip;
    std::size_t first; // in the list of its kind
    std::size_t count;
};

struct ClipArea {
    Rect pixels;                  // of the picture: the scissor rectangle
    bool hasRoundCorners = false; // or is turned
    float cornerRadius = 0;
    glm::vec2 halfSize {0};
    glm::mat3 fromPixels {1}; // to the box with round corners, counted from its middle
    float pixel = 1;          // its size there
};

struct DrawLists {
    float pixelsInUnit = 1; // of area, at the distance 1 from the viewer

    std::vector<ClipArea> clips;
    std::vector<Batch> batches;
    std::vector<PictureVertex> pictures; // four for each quad
    std::vector<PictureVertex> triangles;
    std::vector<GlyphVertex> glyphs; // four for each quad
    std::vector<ShapeInstance> shapes;

    void Clear();

    void AddToBatch(BatchKind kind, const std::shared_ptr<Texture>& texture, std::size_t clip,
        std::size_t first, std::size_t count);

    // Colours of the lower left, lower right, upper left and upper right corner.
    void AddQuad(const glm::mat4& transform, const Rect& area, const PictureRef& picture,
        const std::array<PackedColor, 4>& colors, std::size_t clip);

    // Whether so many pixels are worth a batch of their own, if they get cheaper there.
    bool IsLarge(const glm::mat4& transform, const Rect& area) const;

    // Uploads all lists into one vertex buffer, then draws the batches in their order.
    void Submit(const Surface& surface, const glm::mat4& view) const;
};
