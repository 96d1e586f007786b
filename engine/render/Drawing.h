#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/Rect.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/TextBlock.h"

#include <span>

struct Vertex {
    glm::vec3 position {0};
    glm::vec2 texturePoint {0}; // (0, 0) is the picture's top left corner
    Color color;
};

// One picture while it is being drawn. Every renderer and every element of the interface draws through
// this, in order: later things cover earlier ones. Things of one kind that follow each other go to the
// graphics card in one call.
//
// `place` maps the coordinates of the call to the world, or to the screen's pixels.
class Drawing {
public:
    void DrawPicture(const glm::mat4& place, const Rect& area, const PictureRef& picture, Color tint = white);
    void DrawShape(const glm::mat4& place, const Rect& area, const ShapeLook& look);
    void DrawText(const glm::mat4& place, glm::vec2 lowerLeft, const TextBlock& text, const TextPaint& paint);
    // Every three indices are a triangle.
    void DrawMesh(const glm::mat4& place, std::span<const Vertex> vertices,
        std::span<const std::uint16_t> indices, const PictureRef& picture);

    // While one of these exists, what is drawn is cut off outside of the area, or paler. They nest, but
    // of several round corners only the innermost count.
    class Clip {
    public:
        Clip(Drawing& drawing, const glm::mat4& place, const Rect& area, float cornerRadius = 0);
        ~Clip();
        Clip(const Clip&) = delete;

    private:
        Drawing& drawing_;
        Rect previous_;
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

    glm::vec2 pictureSize() const { return pictureSize_; } // in pixels
    float pixelsPerUnit() const { return pixelsPerUnit_; }

private:
    glm::vec2 pictureSize_ {0};
    float pixelsPerUnit_ = 1;
    Rect clip_;
    float opacity_ = 1;
};
