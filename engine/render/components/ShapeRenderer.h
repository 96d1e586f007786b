#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/ShapeLook.h"

// A box, circle, ring or star in the world, centred on its object.
class ShapeRenderer : public Renderer {
public:
    glm::vec2 size {1};
    ShapeLook look;

    void Draw(Drawing& drawing) override;
};
