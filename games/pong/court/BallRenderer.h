#pragma once

#include "engine/render/Color.h"
#include "engine/render/Renderer.h"

#include <deque>

namespace VidirIror {

// A disc with a seam that turns with its spin, one unit across. After a powerful hit it draws a tail.
class BallRenderer : public Renderer {
public:
    Color color;
    float glow = 0; // of a halo in its colour
    float opacity = 1;
    float seamAngle = 0; // in radians
    bool hasTail = false;

    void Draw(Drawing& drawing) override;

protected:
    void OnLateFrame() override;

private:
    struct Trace {
        glm::vec3 position;
        double seconds;
    };

    void DrawTail(Drawing& drawing) const;
    glm::vec3 PositionAt(double seconds) const;

    std::deque<Trace> traces_; // the oldest first
};

} // namespace VidirIror
