#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/render/Renderer.h"
#include "games/drills/crosstraining/TargetBodyPosture.h"

namespace Game::ActivityRules {

// Draws a box to get into. Its object is as large as the box; lines and figures are not stretched with it.
class BoxFigure : public Renderer {
public:
    TargetBodyPosture posture = TargetBodyPosture::Jump;
    bool hasBorder = true;
    Color borderColor = white;
    bool showsHint = false; // the coach, who does what is asked

    // From 0 to 1
    float alignment = 0; // the player is in its column
    float dismissal = 0; // it was hit, and goes

    void Draw(Drawing& drawing) override;

private:
    void DrawBox(Drawing& drawing, const Rect& box) const;
    void DrawEdgeToPass(Drawing& drawing, const Rect& box) const;
    void DrawHint(Drawing& drawing, const Rect& box) const;
};

} // namespace Game::ActivityRules
