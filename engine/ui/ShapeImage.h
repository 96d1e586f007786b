#pragma once

#include "engine/render/ShapeLook.h"
#include "engine/ui/Graphic.h"

// A drawn shape: a panel, a disc, a ring. Sharp at every size.
class ShapeImage : public Graphic {
public:
    ShapeLook look; // but for its colour, which is `color`

    void Draw(Drawing& drawing, const glm::mat4& transform) override;
};
