#pragma once

#include "engine/scene/Ref.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UIRectangle.h"

// Falls over the floor once, behind everything else.
class Confetti : public Graphic {
public:
    // The pieces fade before they get to these, and leave them readable.
    Rect clearArea;
    Ref<UIRectangle> title; // placed beside this element, in the same parent

    Confetti() { takesInput = false; }

    void Draw(Drawing& drawing, const glm::mat4& transform) override;

protected:
    void OnEnabled() override;

private:
    double startTime_ = 0; // on the unscaled clock
};
