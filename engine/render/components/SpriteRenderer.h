#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"

#include "engine/render/Color.h"

// A picture in the world, centred on its object.
class SpriteRenderer : public Renderer {
public:
    PictureRef picture;
    Color color;
    glm::vec2 size {0}; // world units; 0 takes the picture's own
    bool isFlippedSideways = false;
    bool isFlippedUpsideDown = false;

    glm::vec2 shownSize() const; // before the transform's scale

    void Draw(Drawing& drawing) override;
};
