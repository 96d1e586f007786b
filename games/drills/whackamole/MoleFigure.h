#pragma once

#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"

namespace WhackAMole {

class MoleCharacter;

// Draws a mole as far as it looks out of its hole, which is where its object is.
class MoleFigure : public Renderer {
public:
    // Set by the template and the animation
    Ref<MoleCharacter> character;
    PictureRef picture;
    float height = 0; // 1 is all the way out
    float squash = 1; // below 1 it is lower and wider

    void Draw(Drawing& drawing) override;

private:
    float Tilt() const;
};

} // namespace WhackAMole
