#pragma once

#include "engine/render/ShapeLook.h"
#include "engine/ui/Graphic.h"

// A drawn shape: a panel, a disc, a ring. Sharp at every size.
class ShapeImage final : public Graphic {
public:
    ShapeLook look; // but for its colour, which is `color`

    // How much of it is shown: of a box from the left, of an arc clockwise from its start.
    float fillAmount = 1;

    void Draw(Drawing& drawing, const glm::mat4& place) override;
};
