#pragma once

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Graphic.h"

namespace Bomblin::Landing {

// Confetti that shoots up from the middle of its element whenever that is shown, and flutters down. It flies
// to one side, clear of the texts in the middle of the screen.
class ConfettiBurst : public Graphic {
public:
    ConfettiBurst() { takesInput = false; }

    float side = 1; // -1 is left

    void Draw(Drawing& drawing, const glm::mat4& transform) override;

protected:
    void OnEnabled() override { startTime_ = Now().gameSeconds(); }

private:
    double startTime_ = 0;
};

} // namespace Bomblin::Landing
