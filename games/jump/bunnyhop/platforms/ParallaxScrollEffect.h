#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRectangle.h"

#include <vector>

namespace BunnyHop {

struct ParallaxScrollEffectTarget {
    Ref<UIRectangle> target;
    float parallaxRatio = 1; // 1 moves with the content
    glm::vec2 targetInitialPosition {0};
};

// Moves scenery along with the content of the scroll view on the same object, more slowly the farther it is.
class ParallaxScrollEffect : public Component {
public:
    std::vector<ParallaxScrollEffectTarget> targets; // set by the scene
    bool enabled = true;                             // else they stay where they are until the next scrolling

    void ResetTargetInitialPositions();

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    Ref<UIRectangle> content_;
    glm::vec2 initialPosition_ {0};
    glm::vec2 lastPosition_ {0};
};

} // namespace BunnyHop
