#pragma once

#include "engine/render/Drawing.h"
#include "engine/render/Renderer.h"

#include <vector>

// Triangles with colours and a texture. All fields may change at any time.
class MeshRenderer : public Renderer {
public:
    std::vector<Vertex> vertices;
    std::vector<std::uint16_t> indices; // every three are a triangle
    PictureRef picture;
    Color color;
    bool sortsTriangles = true; // in perspective, back to front: there is no depth buffer

    void Draw(Drawing& drawing) override;

private:
    std::vector<std::uint16_t> IndicesBackToFront(const Viewer& viewer) const;
};
