#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

class UIRectangle;

// A word of explanation that points at something. It goes with the next tap, wherever that is, and is not
// shown again.
class Tooltip : public Component {
public:
    // Set by the scene
    Ref<UIRectangle> tooltipAnchorPoint; // stands where it points at
    Ref<UIRectangle> tooltipRectangle;   // has the text, left of that point
    int tooltipDefaultWidth = 0;
    int tooltipMinMargin = 0; // that stays free at the edge of the screen

    void ShowTooltipAtPosition(glm::vec2 position);
    void OnTapBackground();

protected:
    void OnFrame() override;
};
