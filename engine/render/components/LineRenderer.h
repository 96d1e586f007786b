#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"

#include <vector>

enum class PointSpace { Local, World }; // what the points and widths count in

// A line through any number of points, with round ends and corners.
class LineRenderer : public Renderer {
public:
    std::vector<glm::vec3> points;
    PointSpace space = PointSpace::Local;
    float startWidth = 0.05f;
    float endWidth = 0.05f;
    Color startColor;
    Color endColor;
    float casing = 0; // width of an edge all around
    Color casingColor = black;
    PictureRef picture;      // repeated along the line; its texture must have Wrap::Repeat
    float pictureLength = 0; // of each repetition; 0 keeps the picture's shape

    void SetWidth(float width) { startWidth = endWidth = width; }
    void SetColor(const Color& color) { startColor = endColor = color; }

    void Draw(Drawing& drawing) override;

private:
    static glm::vec3 CornerDirection(const std::vector<glm::vec3>& places, std::size_t index);
    float PictureLength() const;
};
