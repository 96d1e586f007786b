#pragma once

#include "engine/ui/Graphic.h"

// Falls over the floor once, behind everything else.
class Confetti : public Graphic {
public:
    Rect clearArea; // the pieces fade before they get there, and leave it readable

    Confetti() { takesInput = false; }

    void Draw(Drawing& drawing, const glm::mat4& transform) override;

protected:
    void OnEnabled() override;

private:
    double startTime_ = 0; // on the unscaled clock
};
