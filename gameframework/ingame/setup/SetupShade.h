#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"

#include <vector>

// Darkens the camera's picture but for the boxes in which the players are to stand. The boxes are side by
// side.
class SetupShade : public Graphic {
public:
    // Set by the scene. Those that aren't shown don't count.
    std::vector<Ref<UIRectangle>> boxes;
    float cornerRadius = 0;

    void Draw(Drawing& drawing, const glm::mat4& transform) override;
};
